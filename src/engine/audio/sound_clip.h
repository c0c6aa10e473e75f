#pragma once
#include <atomic>
#include <memory>
#include <string>

#include "engine/audio/sound_recipe.h"

/// What the device has made of a clip. It is made beside the game, at the latest when the clip is first played.
struct MadeSound {
    std::atomic<bool> asked = false;
    std::atomic<int> device = 0;  ///< for which one it is ready
    unsigned buffer = 0;

    ~MadeSound();
};

/// A sound that can be played: `content/sounds/Click.json` is the clip "Click".
struct SoundClip {
    static constexpr const char* kFolder = "sounds";

    std::string name;
    SoundRecipe recipe;
    std::shared_ptr<MadeSound> made = std::make_shared<MadeSound>();

    /// Seconds.
    float length() const { return recipe.Length(); }
};

template <>
struct FieldType<SoundClip> {
    static void Read(SoundClip& field, const Json& value, FieldReader& reader);
};
template <>
const AssetType& AssetTypeOf<SoundClip>();
