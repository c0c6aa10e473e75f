#pragma once
#include <cstdint>
#include <limits>
#include <span>

#include "engine/core/bounds.h"

/// Where a collider is in the world, in the form that exact tests want.
struct Shape {
    enum class eKind : std::uint8_t { Round, Box, Mesh };

    eKind kind = eKind::Round;
    float radius = 0;               // Round
    Vec3 center{0};                 //
    Vec3 half{0};                   // Round: from the centre to the end of the middle line; Box: half of its size
    Quat rotation = kNoRotation;    // Box
    std::span<const Vec3> corners;  // Mesh: three for each triangle
    Bounds bounds;

    static Shape Round(const Vec3& center, const Vec3& half, float radius);
    static Shape Box(const Vec3& center, const Vec3& half, const Quat& rotation);
    static Shape Mesh(std::span<const Vec3> corners);
};

constexpr float kMiss = std::numeric_limits<float>::infinity();

/// How far a ball flies along a unit direction until it touches; 0 when it does so from the start, kMiss when never.
/// A ray is a ball without radius; inside a solid shape it misses it.
float Cast(const Shape& shape, const Vec3& from, float radius, const Vec3& direction);

/// The nearest point of the shape; the point itself when it is inside.
Vec3 NearestPoint(const Shape& shape, const Vec3& point);
/// The same on the surface.
Vec3 SurfacePoint(const Shape& shape, const Vec3& point);
/// The way out of the surface at a point on it that a ray has struck.
Vec3 SurfaceNormal(const Shape& shape, const Vec3& point, const Vec3& ray);

inline bool Overlaps(const Shape& shape, const Vec3& center, float radius) {
    const Vec3 way = center - NearestPoint(shape, center);
    return glm::dot(way, way) <= radius * radius;
}
