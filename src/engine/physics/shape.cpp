/*
 * Answers exact questions about one shape: how far a ball or ray flies until it touches, which
 * point is nearest, and which way the surface faces. Cast asks Overlaps first, which rests on
 * NearestPoint, so that the solvers for round shapes, boxes and triangles may take a ball with a
 * radius to start outside. Boxes are solved in their own axes about the origin; rotation keeps
 * lengths, so distances need no way back, but points and normals do. A miss is infinity, which
 * lets std::min gather results without a flag.
 */
#include "engine/physics/shape.h"

#include <algorithm>
#include <cmath>

namespace {

using glm::dot;

// Solves |fromCenter + direction * t| = radius for the smaller t; the direction must have unit
// length, since its square is left out. From (-5, 0, 0) along +x at radius 1: along = -5, root =
// 25 - 25 + 1 = 1, distance = 5 - 1 = 4.
float CastAtBall(const Vec3& fromCenter, const Vec3& direction, float radius) {
    const float along = dot(fromCenter, direction);
    const float root = along * along - dot(fromCenter, fromCenter) + radius * radius;
    if (root < 0) return kMiss;
    const float distance = -along - std::sqrt(root);
    // The smaller root is negative both from inside the ball and when the ball lies behind, so
    // either is a miss.
    return distance < 0 ? kMiss : distance;
}

/// A line from middle - half to middle + half, with a radius around it.
float CastAtRound(const Vec3& fromMiddle, const Vec3& direction, const Vec3& half, float radius) {
    // This is the squared length of half. For a ball it is 0, and across is then 0 too, so the
    // branch below also keeps the division by across away from zero.
    const float length = dot(half, half);
    const float slope = dot(half, direction);
    const float across = length - slope * slope;
    if (across <= length * 1e-6f)  // a ball, or along the line
        return std::min(CastAtBall(fromMiddle - half, direction, radius),
                        CastAtBall(fromMiddle + half, direction, radius));
    // First the endless cylinder; where it is struck beyond an end, the ball there.
    const float start = dot(half, fromMiddle);
    // The equation of the cylinder is multiplied by length to spare a division: across * t² + 2 *
    // b * t + c = 0.
    const float b = length * dot(fromMiddle, direction) - start * slope;
    const float c = length * (dot(fromMiddle, fromMiddle) - radius * radius) - start * start;
    const float root = b * b - across * c;
    if (root < 0) return kMiss;
    const float distance = (-b - std::sqrt(root)) / across;
    // Position along the middle line times |half|², so the ends are at -length and +length. With
    // half (0, 2, 0), length is 4; a hit at y = 3 gives 6, which is past the upper end.
    const float at = start + distance * slope;
    if (at > length) return CastAtBall(fromMiddle - half, direction, radius);
    if (at < -length) return CastAtBall(fromMiddle + half, direction, radius);
    return distance < 0 ? kMiss : distance;
}

/// Where a ray enters a box about the origin; 0 from inside.
float EnterBox(const Vec3& from, const Vec3& direction, const Vec3& half) {
    // Starting enter at 0 gives 0 from inside, and a box that lies wholly behind has leave < 0 and
    // so is missed.
    float enter = 0, leave = kMiss;
    for (int axis = 0; axis < 3; ++axis) {
        // Parallel to this pair of faces the division would blow up: the ray is either between
        // them all the way or never.
        if (std::fabs(direction[axis]) < 1e-9f) {
            if (std::fabs(from[axis]) > half[axis]) return kMiss;
            continue;
        }
        const float a = (-half[axis] - from[axis]) / direction[axis];
        const float b = (half[axis] - from[axis]) / direction[axis];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave ? enter : kMiss;
}

float CastAtBox(const Vec3& from, const Vec3& direction, const Vec3& half, float radius) {
    // A ball against a box is a ray against the box grown by the radius, except near edges and
    // corners.
    const float distance = EnterBox(from, direction, half + radius);
    if (distance == kMiss) return kMiss;
    if (radius == 0) return distance > 0 ? distance : kMiss;
    const Vec3 at = glm::abs(from + direction * distance);
    // Beyond the true box on one axis only, the ball touches a flat face and the distance is
    // exact. With half (1, 1, 1) and radius 0.5, a hit at (1.5, 0.2, 0) is done, but (1.5, 1.4, 0)
    // lies beyond on two axes and needs the rounded edge.
    if (int(at.x > half.x) + int(at.y > half.y) + int(at.z > half.z) < 2) return distance;
    // Near an edge the grown box is too large: there it is the faces, each moved outwards, and the rounded edges.
    float nearest = kMiss;
    // Each round takes the box grown along one axis and the four edges parallel to that axis; the
    // round ends of the edges cover the corners.
    for (int axis = 0; axis < 3; ++axis) {
        Vec3 grown = half;
        grown[axis] += radius;
        nearest = std::min(nearest, EnterBox(from, direction, grown));
        Vec3 edge(0);
        edge[axis] = half[axis];
        const int u = (axis + 1) % 3, v = (axis + 2) % 3;
        for (int corner = 0; corner < 4; ++corner) {
            Vec3 middle(0);
            middle[u] = corner & 1 ? half[u] : -half[u];
            middle[v] = corner & 2 ? half[v] : -half[v];
            nearest = std::min(nearest, CastAtRound(from - middle, direction, edge, radius));
        }
    }
    return nearest;
}

// Drops the point onto the plane and keeps the foot if its weights put it inside the triangle;
// otherwise the nearest point is on one of the sides. A triangle without area goes straight to the
// sides.
Vec3 NearestOnTriangle(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& point) {
    const Vec3 ab = b - a, ac = c - a, ap = point - a;
    const Vec3 normal = glm::cross(ab, ac);
    const float area = dot(normal, normal);
    if (area > 0) {
        const float toB = dot(glm::cross(ap, ac), normal) / area;  // weights of b and c
        const float toC = dot(glm::cross(ab, ap), normal) / area;
        if (toB >= 0 && toC >= 0 && toB + toC <= 1) return a + ab * toB + ac * toC;
    }
    Vec3 nearest = a;
    float least = kMiss;
    const Vec3 ends[4] = {a, b, c, a};
    for (int i = 0; i < 3; ++i) {
        const Vec3 side = ends[i + 1] - ends[i];
        const float length = dot(side, side);
        // The clamp holds the foot between the two ends; a side without length gives its starting
        // corner instead of 0 / 0.
        const float at = length > 0 ? std::clamp(dot(point - ends[i], side) / length, 0.f, 1.f) : 0;
        const Vec3 candidate = ends[i] + side * at;
        const float distance = dot(point - candidate, point - candidate);
        if (distance < least) least = distance, nearest = candidate;
    }
    return nearest;
}

float CastAtTriangle(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& from, float radius,
                     const Vec3& direction) {
    float nearest = kMiss;
    Vec3 normal = glm::cross(b - a, c - a);
    const float length = std::sqrt(dot(normal, normal));
    if (length > 0) {
        normal /= length;
        // The normal is turned towards the start, so that a triangle is struck from both sides.
        if (dot(from - a, normal) < 0) normal = -normal;
        const float approach = -dot(direction, normal);
        const float distance = dot(from - a, normal) - radius;
        // A negative distance means that the ball already cuts the plane beside the triangle, so
        // it can only strike a side first.
        if (approach > 1e-9f && distance >= 0) {
            const Vec3 touched = from + direction * (distance / approach) - normal * radius;
            const Vec3 inside = touched - NearestOnTriangle(a, b, c, touched);
            // The touched point lies in the plane; it is inside the triangle when its nearest
            // point there is itself, give or take 0.0001 for rounding.
            if (dot(inside, inside) < 1e-8f) return distance / approach;
        }
    }
    // Sides count as capsules of the ball's radius, which also covers the corners. A ray has no
    // radius and is finished with the face.
    if (radius > 0)
        for (const auto& [start, end] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)})
            nearest =
                std::min(nearest, CastAtRound(from - (start + end) * 0.5f, direction, (end - start) * 0.5f, radius));
    return nearest;
}

Vec3 IntoBox(const Shape& box, const Vec3& point) {
    // For a unit quaternion the conjugate is the inverse.
    return glm::conjugate(box.rotation) * (point - box.center);
}

Vec3 MiddleLinePoint(const Shape& round, const Vec3& point) {
    const float length = dot(round.half, round.half);
    if (length == 0) return round.center;
    return round.center + round.half * std::clamp(dot(point - round.center, round.half) / length, -1.f, 1.f);
}

}  // namespace

Shape Shape::Round(const Vec3& center, const Vec3& half, float radius) {
    Shape shape;
    shape.radius = radius;
    shape.center = center;
    shape.half = half;
    // The direction of the middle line is in half itself, in world axes, so rotation stays unused.
    // Half (0, 1, 0) with radius 0.5 reaches (0.5, 1.5, 0.5) from the centre.
    shape.bounds = Bounds::Around(center, glm::abs(half) + radius);
    return shape;
}

Shape Shape::Box(const Vec3& center, const Vec3& half, const Quat& rotation) {
    Shape shape;
    shape.kind = eKind::Box;
    shape.center = center;
    shape.half = half;
    shape.rotation = rotation;
    // The columns are the box's axes in the world; adding their absolute reach gives the tightest
    // upright bounds. A cube of half 1 turned by 45 degrees about y reaches 1.414 along x.
    const glm::mat3 axes = glm::mat3_cast(rotation);
    shape.bounds =
        Bounds::Around(center, glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z);
    return shape;
}

Shape Shape::Mesh(std::span<const Vec3> corners) {
    Shape shape;
    shape.kind = eKind::Mesh;
    // Only a view is kept: the corners must outlive the shape.
    shape.corners = corners;
    if (!corners.empty()) shape.bounds = {corners[0], corners[0]};
    for (const Vec3& corner : corners) shape.bounds = shape.bounds.With({corner, corner});
    shape.center = shape.bounds.center();
    return shape;
}

float Cast(const Shape& shape, const Vec3& from, float radius, const Vec3& direction) {
    // Must come before the solvers, which report a miss from inside. A ray skips it, and so misses
    // a solid that it starts in.
    if (radius > 0 && Overlaps(shape, from, radius)) return 0;
    switch (shape.kind) {
        case Shape::eKind::Round:
            // A ball against a round shape is a ray against the same shape with both radii added.
            return CastAtRound(from - shape.center, direction, shape.half, shape.radius + radius);
        case Shape::eKind::Box:
            return CastAtBox(IntoBox(shape, from), glm::conjugate(shape.rotation) * direction, shape.half, radius);
        case Shape::eKind::Mesh:
            break;
    }
    float nearest = kMiss;
    for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3)
        nearest = std::min(nearest, CastAtTriangle(shape.corners[i], shape.corners[i + 1], shape.corners[i + 2], from,
                                                   radius, direction));
    return nearest;
}

Vec3 NearestPoint(const Shape& shape, const Vec3& point) {
    switch (shape.kind) {
        case Shape::eKind::Round: {
            const Vec3 middle = MiddleLinePoint(shape, point);
            const Vec3 way = point - middle;
            const float distance = std::sqrt(dot(way, way));
            return distance <= shape.radius ? point : middle + way * (shape.radius / distance);
        }
        case Shape::eKind::Box: {
            const Vec3 local = IntoBox(shape, point);
            const Vec3 held = glm::clamp(local, -shape.half, shape.half);
            // Returns the point untouched rather than turned there and back, so that callers can
            // compare with == to learn whether it was inside.
            return held == local ? point : shape.center + shape.rotation * held;
        }
        case Shape::eKind::Mesh:
            break;
    }
    Vec3 nearest = shape.center;
    float least = kMiss;
    for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3) {
        const Vec3 candidate = NearestOnTriangle(shape.corners[i], shape.corners[i + 1], shape.corners[i + 2], point);
        const float distance = dot(point - candidate, point - candidate);
        if (distance < least) least = distance, nearest = candidate;
    }
    return nearest;
}

// Differs from NearestPoint only for points inside a round shape or a box, which are brought out
// to the surface.
Vec3 SurfacePoint(const Shape& shape, const Vec3& point) {
    if (shape.kind == Shape::eKind::Round) {
        const Vec3 middle = MiddleLinePoint(shape, point);
        const Vec3 way = point - middle;
        const float distance = std::sqrt(dot(way, way));
        // From the middle line every side is as near; take one that belongs to the surface.
        const Vec3 side = distance > 0 ? way / distance : std::fabs(shape.half.y) > 0 ? kRight : kUp;
        return middle + side * shape.radius;
    }
    if (shape.kind == Shape::eKind::Box) {
        Vec3 local = IntoBox(shape, point);
        const Vec3 held = glm::clamp(local, -shape.half, shape.half);
        if (held == local) {
            const Vec3 room = shape.half - glm::abs(local);
            // The face with the least room is nearest. Half (1, 2, 3) and local (0.5, -1.8, 0)
            // leave room (0.5, 0.2, 3), so the point goes to y = -2.
            const int axis = room.x <= room.y && room.x <= room.z ? 0 : room.y <= room.z ? 1 : 2;
            local[axis] = std::copysign(shape.half[axis], local[axis]);
            return shape.center + shape.rotation * local;
        }
    }
    return NearestPoint(shape, point);
}

Vec3 SurfaceNormal(const Shape& shape, const Vec3& point, const Vec3& ray) {
    if (shape.kind == Shape::eKind::Round) return Normalize(point - MiddleLinePoint(shape, point));
    if (shape.kind == Shape::eKind::Box) {
        const Vec3 local = IntoBox(shape, point);
        const Vec3 room = shape.half - glm::abs(local);
        const int axis = room.x <= room.y && room.x <= room.z ? 0 : room.y <= room.z ? 1 : 2;
        Vec3 normal(0);
        normal[axis] = std::copysign(1.f, local[axis]);
        return shape.rotation * normal;
    }
    for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3) {
        const Vec3 &a = shape.corners[i], &b = shape.corners[i + 1], &c = shape.corners[i + 2];
        const Vec3 way = point - NearestOnTriangle(a, b, c, point);
        const Vec3 normal = Normalize(glm::cross(b - a, c - a));
        // Takes the first triangle within 0.001 of the point, passes over those without a normal,
        // and turns the normal against the ray, whatever the order of the corners.
        if (dot(way, way) < 1e-6f && normal != Vec3(0)) return dot(normal, ray) > 0 ? -normal : normal;
    }
    return -ray;
}
