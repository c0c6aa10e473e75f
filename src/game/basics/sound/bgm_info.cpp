/*
 * Registers the fields that SoundManager reads once the music has been loaded.
 */
#include "game/basics/sound/bgm_info.h"

#include "engine/audio/sound_clip.h"

void BGMInfo::Describe(Fields& fields) {
    fields.Add<&BGMInfo::addressForVerify, &BGMInfo::audioClip, &BGMInfo::volume>();
}
