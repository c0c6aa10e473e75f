/*
 * Tests two shapes against each other, for overlap or along a flight. Cheap answers come first:
 * bounds and the distance of middle lines for overlaps, and the single-shape Cast for a flying
 * ball. Everything else is cut by ForEachPiece into convex Bullet shapes, and nested callbacks
 * compare each piece of one with each piece of the other through Between. A cast keeps the nearest
 * hit over all pairs and sweeps only the pairs that start far enough apart.
 */
#include "engine/physics/shape_pairs.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btSubSimplexConvexCast.h>
#include <btBulletCollisionCommon.h>

namespace {

constexpr float kTooNearToCast = 0.011f;  // Bullet misses what is nearer

btVector3 ToBullet(const Vec3& v) {
    return {v.x, v.y, v.z};
}
Vec3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}

/// Bullet rounds edges off by this.
template <class P>
P Sharp(P piece) {
    piece.setMargin(0.001f);
    return piece;
}

/// Gives each convex piece of a shape to a function, with its place, relative to an origin near by.
template <class F>
void ForEachPiece(const Shape& shape, const Vec3& origin, const Bounds& near, F use) {
    // Places are relative to origin because floats are finer near zero. Both shapes of a pair need
    // the same origin, and it has to be added again to any point that comes out.
    btTransform pose = btTransform::getIdentity();
    pose.setOrigin(ToBullet(shape.center - origin));
    if (shape.kind == Shape::eKind::Box) {
        pose.setRotation({shape.rotation.x, shape.rotation.y, shape.rotation.z, shape.rotation.w});
        return use(Sharp(btBoxShape(ToBullet(shape.half))), pose);
    }
    if (shape.kind == Shape::eKind::Round) {
        const float half = Length(shape.half);
        if (half == 0) return use(btSphereShape(shape.radius), pose);
        // Bullet's capsule stands along y, so the pose turns y onto the middle line. Its height is
        // measured between the centres of the caps, hence half * 2 without the radius.
        pose.setRotation(shortestArcQuat({0, 1, 0}, ToBullet(shape.half / half)));
        return use(btCapsuleShape(shape.radius, half * 2), pose);
    }
    // The corners are already in the world and lose the origin one by one below; the centre in the
    // pose would move them twice.
    pose.setIdentity();
    for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3) {
        const Vec3* c = &shape.corners[i];
        const Bounds bounds{glm::min(c[0], glm::min(c[1], c[2])), glm::max(c[0], glm::max(c[1], c[2]))};
        // Both bounds are in world coordinates here, unlike the pieces. This keeps a large mesh
        // from being tested triangle by triangle.
        if (bounds.Intersects(near))
            use(Sharp(btTriangleShape(ToBullet(c[0] - origin), ToBullet(c[1] - origin), ToBullet(c[2] - origin))),
                pose);
    }
}

/// How far two convex pieces are apart, negative inside each other, and where.
ShapeHit Between(const btConvexShape& a, const btTransform& placeA, const btConvexShape& b, const btTransform& placeB) {
    btGjkEpaSolver2::sResults result;
    const btVector3 guess = placeA.getOrigin() - placeB.getOrigin();
    ShapeHit hit;
    if (btGjkEpaSolver2::Distance(&a, placeA, &b, placeB, guess, result)) {
        const btVector3 normal = (result.witnesses[0] - result.witnesses[1]).normalized();
        // Bullet measures between the pieces without their margins, so both come off, and the
        // point moves from the core of b out to its surface. The normal points from b to a.
        hit.distance = result.distance - a.getMargin() - b.getMargin();
        hit.point = FromBullet(result.witnesses[1] + normal * b.getMargin());
        hit.normal = FromBullet(normal);
    } else if (btGjkEpaSolver2::Penetration(&a, placeA, &b, placeB, guess, result)) {
        // Only a mark for being inside each other, not a depth. If both queries fail, the distance
        // stays kMiss and callers see no hit.
        hit.distance = -1;
        hit.point = FromBullet(result.witnesses[1]);
        hit.normal = -FromBullet(result.normal);
    }
    return hit;
}

// Finds s and t in -1..1 along both halves: the best s for endless lines, the best t for that s,
// then s again, because t may have been clamped. Parallel lines start at s = 0. For two halves of
// (0, 1, 0) with centres (3, 1, 0) apart: t = 1, s = 0, and the result is 9.
float SquaredDistanceOfLines(const Shape& a, const Shape& b) {
    const Vec3 between = a.center - b.center;
    const float aa = glm::dot(a.half, a.half), bb = glm::dot(b.half, b.half), ab = glm::dot(a.half, b.half);
    const float atA = glm::dot(a.half, between), atB = glm::dot(b.half, between);
    const float across = aa * bb - ab * ab;
    float s = across > 1e-6f * aa * bb ? std::clamp((ab * atB - bb * atA) / across, -1.f, 1.f) : 0;
    const float t = bb > 0 ? std::clamp((ab * s + atB) / bb, -1.f, 1.f) : 0;
    s = aa > 0 ? std::clamp((ab * t - atA) / aa, -1.f, 1.f) : 0;
    const Vec3 way = between + a.half * s - b.half * t;
    return glm::dot(way, way);
}

}  // namespace

bool Overlaps(const Shape& a, const Shape& b) {
    if (!a.bounds.Intersects(b.bounds)) return false;
    if (a.kind == Shape::eKind::Round && b.kind == Shape::eKind::Round) {
        const float radius = a.radius + b.radius;
        return SquaredDistanceOfLines(a, b) <= radius * radius;
    }
    bool overlaps = false;
    ForEachPiece(a, a.center, b.bounds, [&](const auto& pieceA, const btTransform& placeA) {
        ForEachPiece(b, a.center, a.bounds, [&](const auto& pieceB, const btTransform& placeB) {
            // Once a pair overlaps, the short circuit spares the remaining pairs the costly query.
            overlaps = overlaps || Between(pieceA, placeA, pieceB, placeB).distance <= 0;
        });
    });
    return overlaps;
}

ShapeHit Cast(const Shape& flying, const Vec3& direction, float length, const Shape& struck) {
    ShapeHit nearest;
    if (flying.kind == Shape::eKind::Round && flying.half == Vec3(0)) {
        nearest.distance = Cast(struck, flying.center, flying.radius, direction);
        if (nearest.distance > length) return {};
        const Vec3 center = flying.center + direction * nearest.distance;
        nearest.point = SurfacePoint(struck, center);
        // With the centre inside, the way from the surface point would lead inwards, so the normal
        // falls back to facing the flight.
        const Vec3 away = NearestPoint(struck, center) == center ? Vec3(0) : center - nearest.point;
        nearest.normal = away == Vec3(0) ? -direction : Normalize(away);
        return nearest;
    }
    const Vec3 way = direction * length;
    // Covers the start, the end and all between; triangles outside it cannot be struck.
    const Bounds swept = flying.bounds.With({flying.bounds.min + way, flying.bounds.max + way});
    const Vec3 origin = flying.center;
    ForEachPiece(flying, origin, swept, [&](const auto& piece, const btTransform& from) {
        ForEachPiece(struck, origin, swept, [&](const auto& other, const btTransform& place) {
            ShapeHit hit = Between(piece, from, other, place);
            if (hit.distance > 0 && hit.distance < kTooNearToCast) {
                const float approach = -glm::dot(direction, hit.normal);
                // So near, the gap is treated as a plane: it closes by approach for each unit
                // flown. A gap of 0.01 at approach 0.5 is closed after 0.02. Flying away or
                // alongside makes the right side zero or less and returns before the division.
                if (hit.distance > approach * length) return;
                hit.distance /= approach;
            } else if (hit.distance > 0) {
                btVoronoiSimplexSolver simplex;
                btConvexCast::CastResult result;
                btTransform to = from;
                to.setOrigin(from.getOrigin() + ToBullet(way));
                if (!btSubsimplexConvexCast(&piece, &other, &simplex).calcTimeOfImpact(from, to, place, place, result))
                    return;
                hit = {result.m_fraction * length, FromBullet(result.m_hitPoint), FromBullet(result.m_normal)};
            }
            // Also drops pairs for which Between found nothing, since kMiss is not less than
            // kMiss.
            if (hit.distance >= nearest.distance) return;
            nearest = hit;
            nearest.distance = std::max(hit.distance, 0.f);
            nearest.point += origin;
        });
    });
    return nearest;
}
