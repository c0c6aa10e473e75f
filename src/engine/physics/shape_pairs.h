#pragma once
#include "engine/physics/shape.h"

/// Whether two shapes share any point.
bool Overlaps(const Shape& a, const Shape& b);

struct ShapeHit {
    float distance = kMiss;
    Vec3 point{0};
    Vec3 normal{0};  // away from what was struck
};
/// What a shape strikes when it flies along a unit direction; at distance 0 when it touches from the start.
ShapeHit Cast(const Shape& flying, const Vec3& direction, float length, const Shape& struck);
