#pragma once
#include "engine/core/math.h"

/// A rectangle in units of the interface, y upwards.
struct Area {
    Vec2 min{0};
    Vec2 max{0};

    bool operator==(const Area&) const = default;
    Vec2 size() const { return max - min; }
    Vec2 center() const { return (min + max) * 0.5f; }
    bool Contains(const Vec2& point) const {
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
    }
};
