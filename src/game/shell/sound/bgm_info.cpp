/*
 * Describes a music entry by its address for verification, clip and volume.
 */
#include "game/shell/sound/bgm_info.h"

#include "engine/audio/sound_clip.h"

void BGMInfo::Describe(Fields& fields) {
    fields("addressForVerify", &BGMInfo::addressForVerify)("audioClip", &BGMInfo::audioClip);
    fields("volume", &BGMInfo::volume);
}
