/*
 * Registers the listener and the sources with late orders, which put the listener just before the
 * sources.
 */
#include "engine/audio/components.h"

#include "engine/audio/sound_listener.h"
#include "engine/audio/sound_source.h"
#include "engine/core/registration.h"

void AddAudioComponents(ComponentRegistry& registry) {
    // After everything that moves, cameras included.
    registry.Add<SoundListener>().LateOrder(1000);
    registry.Add<SoundSource>().LateOrder(1001);
}
