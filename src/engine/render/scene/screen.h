#pragma once
#include "engine/core/math.h"

/// The window's picture in pixels. Without a window it has the size that the game was laid out for, or that a test
/// sets.
class Screen {
public:
    static glm::ivec2 size();
    static float aspect();
    static void SetSizeWithoutWindow(glm::ivec2 size);
};
