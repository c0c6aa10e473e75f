/*
 * Registers the fields of a named sound and of the component that holds a list of them.
 */
#include "game/basics/sound/sfx_container.h"

#include "engine/audio/sound_clip.h"

void SoundData::Describe(Fields& fields) {
    fields.Add<&SoundData::name, &SoundData::audioClip, &SoundData::volume, &SoundData::pitch>();
}

void SFXContainer::Describe(Fields& fields) {
    fields.Add<&SFXContainer::sfxData>();
}
