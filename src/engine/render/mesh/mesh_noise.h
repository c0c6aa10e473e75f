#pragma once
#include <cstdint>

#include "engine/core/math.h"

/// The same number from 0 to 1 for the same arguments, everywhere: makes of a mesh what its recipe says, not the dice.
float FixedRandom(std::uint32_t seed, std::uint32_t index);
/// Values from 0 to 1 that change gently over about one unit.
float SmoothNoise(Vec3 position);
