/*
 * Pairs clips with a name, volume and pitch, in a list on a component.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/component.h"

struct SoundClip;

/// A sound that code plays by its name.
struct SoundData {
    static void Describe(Fields& fields);

    std::string name;
    Asset<SoundClip> audioClip;
    float volume = 1;
    float pitch = 1;
};

// SoundManager searches from the front, so of two entries with one name the first is played.
class SFXContainer final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<SoundData> sfxData;
};
