#pragma once
#include <span>

#include "engine/core/math.h"
#include "engine/physics/layers.h"

class Collider;

struct RayHit {
    Collider* collider;
    Vec3 point;
    Vec3 normal;
    float distance;
};

/// Questions about what is where. They see every transform written before; they find triggers too, but nothing that is
/// switched off. Answers go into the caller's own list and are counted; what does not fit is left out, the farthest
/// first.
class Physics {
public:
    /// Near to far. From inside a collider a ray does not see it.
    static int Ray(const Vec3& from, const Vec3& direction, float length, LayerMask layers, std::span<RayHit> found);
    /// Near to far. What the ball touches from the start comes first: at distance 0, with a point on its surface and a
    /// normal against the direction.
    static int SphereCast(const Vec3& from, float radius, const Vec3& direction, float length, LayerMask layers,
                          std::span<RayHit> found);
    /// In the order in which the colliders were made.
    static int Overlap(const Vec3& center, float radius, LayerMask layers, std::span<Collider*> found);

    /// Moves all bodies and tells who touched whom. Part of the main loop from the first body on.
    static void Step();
};
