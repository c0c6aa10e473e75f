#pragma once
#include <string>

#include "engine/content/assets.h"
#include "engine/core/component.h"

struct SoundClip;

/// A piece of music, on a template of its own.
class BGMInfo final : public Component {
public:
    static void Describe(Fields& fields);

    std::string addressForVerify;  ///< its own
    Asset<SoundClip> audioClip;
    float volume = 1;
};
