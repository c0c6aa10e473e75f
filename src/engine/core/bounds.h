/*
 * Arithmetic on boxes held as two corners; min must not exceed max on any axis, since nothing here
 * sorts them.
 */
#pragma once
#include "engine/core/math.h"

/// A box along the world's axes.
struct Bounds {
    Vec3 min{0}, max{0};

    static Bounds Around(const Vec3& center, const Vec3& half) { return {center - half, center + half}; }

    Vec3 center() const { return (min + max) * 0.5f; }
    Vec3 size() const { return max - min; }
    Bounds Grown(float by) const { return {min - Vec3(by), max + Vec3(by)}; }
    Bounds With(const Bounds& other) const { return {glm::min(min, other.min), glm::max(max, other.max)}; }
    bool Intersects(const Bounds& other) const {
        // Touching counts as meeting: 0 to 1 meets 1 to 2.
        return min.x <= other.max.x && max.x >= other.min.x && min.z <= other.max.z && max.z >= other.min.z &&
               min.y <= other.max.y && max.y >= other.min.y;
    }
};
