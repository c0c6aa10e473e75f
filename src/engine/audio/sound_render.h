#pragma once
#include <cstdint>
#include <vector>

struct SoundRecipe;

/// A finished sound: 16 bits, channels by turns.
struct SoundSamples {
    int channels = 1;
    int rate = 0;  ///< a second
    std::vector<std::int16_t> values;
};

/// Makes the sound. Takes milliseconds for an effect and up to seconds for music, and may run on any thread.
SoundSamples RenderSound(const SoundRecipe& recipe);
