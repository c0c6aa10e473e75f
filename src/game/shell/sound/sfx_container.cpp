/*
 * Describes a sound by name, clip, volume and pitch, and the container by its sfxData.
 */
#include "game/shell/sound/sfx_container.h"

#include "engine/audio/sound_clip.h"

void SoundData::Describe(Fields& fields) {
    fields("name", &SoundData::name)("audioClip", &SoundData::audioClip)("volume", &SoundData::volume);
    fields("pitch", &SoundData::pitch);
}

void SFXContainer::Describe(Fields& fields) {
    fields("sfxData", &SFXContainer::sfxData);
}
