#pragma once
#include <limits>

#include "engine/audio/sound_buffer.h"
#include "engine/audio/sound_recipe.h"

constexpr float kPlaysOut = std::numeric_limits<float>::infinity();

/// Plays the layers once. `note` is what their pitches are multiplied with; `held` is how long the key stays down.
/// Each `take` differs a little, as one stroke of a drum does from the next.
SoundBuffer PlayLayers(const std::vector<SoundLayer>& layers, float note, float held, int take = 0);
