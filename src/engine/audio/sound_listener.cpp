/*
 * Passes its transform's position and rotation to `SoundDevice` at each late update.
 */
#include "engine/audio/sound_listener.h"

#include "engine/audio/sound_device.h"
#include "engine/core/transform.h"

void SoundListener::OnLateUpdate() {
    SoundDevice::SetListener(transform().position(), transform().rotation());
}
