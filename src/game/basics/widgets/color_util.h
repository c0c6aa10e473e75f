#pragma once
#include "engine/core/math.h"

struct ColorUtil {
    /// Multiplied with the colours of what cannot be used now.
    static Color halfGray() { return Color(0.6666f, 0.6666f, 0.6666f, 0.9999f); }
};
