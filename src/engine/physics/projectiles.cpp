/*
 * Moves each projectile along its velocity up to the nearest solid in its way and reports what it
 * strikes to Touches. For each collider of the body, FindImpacts collects hits in the shared
 * s_impacts and returns the free distance; Step then reports the nearest hits and writes the
 * transform. Shapes come from the grids, so ColliderPlaces::Follow must have run before.
 */
#include "engine/physics/projectiles.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_places.h"
#include "engine/physics/layers.h"
#include "engine/physics/shape_pairs.h"
#include "engine/physics/solid_world.h"
#include "engine/physics/touches.h"

namespace {

constexpr float kGap = 0.001f;  // kept to what stopped it, so that it can turn round and leave

struct Impact {
    Collider* own;
    Collider* other;
    ShapeHit hit;
};
std::vector<Impact> s_impacts;

/// Everything in the way of one collider, and how far it can go.
float FindImpacts(Collider& collider, const Vec3& direction, float length, const Touches& touches) {
    const Shape& shape = ColliderPlaces::ShapeOf(collider);
    // Radius of a ball around the centre that holds the whole shape, for the search in the grid:
    // about 0.87 for a cube of side 1.
    const float reach =
        shape.kind == Shape::eKind::Round ? Length(shape.half) + shape.radius : Length(shape.bounds.size()) * 0.5f;
    float free = length;
    ColliderPlaces::solid().Along(shape.center, direction * length, reach, [&](const ColliderGrid::Entry& entry) {
        Collider& other = *entry.collider;
        if (!Layers::Touch(collider.object().layer, other.object().layer) || collider.Ignores(other)) return;
        const ShapeHit hit = Cast(shape, direction, length, entry.shape);
        if (hit.distance > length) return;
        // Recorded even if it lies beyond the nearest hit; Step sorts that out.
        s_impacts.push_back({&collider, &other, hit});
        // What it has touched before does not hold it on its way out.
        const bool leaves = hit.distance == 0 && glm::dot(hit.normal, direction) >= 0;
        if (!leaves || !touches.HadContact(collider, other)) free = std::min(free, hit.distance);
    });
    return free;
}

}  // namespace

void Projectiles::Step(float seconds, Touches& touches) {
    for (Body* body : SolidWorld::bodies()) {
        if (body->_kind != eBodyKind::Projectile) continue;
        Transform& transform = body->transform();
        // Includes what was left when the last step ended at an obstacle.
        const float time = seconds + body->_timeLeft;
        const float speed = Length(body->_velocity);
        // Gives the casts a direction also at rest.
        const Vec3 direction = speed > 0 ? body->_velocity / speed : transform.forward();
        float free = speed * time;
        s_impacts.clear();
        if (body->_detectCollisions)
            for (Collider* collider = ColliderPlaces::FirstOn(body->object()); collider;
                 collider = ColliderPlaces::NextOn(*collider))
                if (!collider->isTrigger()) free = std::min(free, FindImpacts(*collider, direction, free, touches));
        // Waits until all colliders have been cast, as a later one may shorten the way. The
        // tolerance lets two walls struck together both report.
        for (const Impact& impact : s_impacts)
            if (impact.hit.distance <= free + kGap)
                touches.AddContact(*impact.own, *impact.other, impact.hit.point, impact.hit.normal);

        const bool stopped = free < speed * time;
        // Stopped implies a speed above zero, so the division holds. At 8 with 0.04 free, 0.005 s
        // are used up. The cap keeps a projectile that is held for long from saving up time.
        body->_timeLeft = stopped ? std::min(time - free / speed, seconds) : 0;
        // Closer than the gap already, it stays where it is and does not move back.
        const float way = stopped ? std::max(free - kGap, 0.f) : free;
        if (way > 0) transform.SetPosition(transform.position() + direction * way);
        // Without turning there is no axis to divide out.
        if (body->_angularVelocity != Vec3(0)) {
            const float turn = Length(body->_angularVelocity);
            transform.SetRotation(AngleAxis(turn * seconds, body->_angularVelocity / turn) * transform.rotation());
        }
    }
}
