/*
 * Answers rays, ball casts and overlaps from the two collider grids, and runs the physics step.
 * Each query first calls Follow, then lets both grids feed one test, which puts its finds into the
 * caller's list through Insert. Step moves the bodies, gathers contacts and triggers in one
 * Touches, and delivers them at the end.
 */
#include "engine/physics/physics.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/bodies_in_picture.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_places.h"
#include "engine/physics/projectiles.h"
#include "engine/physics/shape_pairs.h"
#include "engine/physics/solid_world.h"
#include "engine/physics/touches.h"

namespace {

constexpr float kFarthest = 1000;  // for rays that ask for everything

/// Keeps the best in order.
template <class T, class Before>
void Insert(std::span<T> list, int& count, const T& item, Before isBefore) {
    // Searches from the back, so equal items keep the order in which they came. With room for two,
    // 5 and 10 in the list and 7 coming, 7 takes index 1 and 10 drops out.
    int at = count;
    while (at > 0 && isBefore(item, list[std::size_t(at - 1)])) --at;
    // The list is full and everything in it comes before the item, or it has no room at all.
    if (at == int(list.size())) return;
    count = std::min(count + 1, int(list.size()));
    std::move_backward(list.begin() + at, list.begin() + count - 1, list.begin() + count);
    list[std::size_t(at)] = item;
}

bool IsOn(const ColliderGrid::Entry& entry, LayerMask layers) {
    return layers >> (entry.collider->object().layer & 31) & 1;
}

int CastAll(const Vec3& from, float radius, const Vec3& direction, float length, LayerMask layers,
            std::span<RayHit> found) {
    ColliderPlaces::Follow();
    // Bounds the walk through the grid, also for an infinite length.
    length = std::min(length, kFarthest);
    const Vec3 way = Normalize(direction);
    int count = 0;
    const auto test = [&](const ColliderGrid::Entry& entry) {
        if (!IsOn(entry, layers)) return;
        const float distance = Cast(entry.shape, from, radius, way);
        // A miss counts as a distance beyond the length.
        if (distance > length) return;
        const Vec3 center = from + way * distance;
        RayHit hit{entry.collider, center, -way, distance};
        if (radius > 0) {
            hit.point = SurfacePoint(entry.shape, center);
            // At distance 0 the centre may lie inside the shape, where this difference would point
            // the wrong way; the normal then stays against the direction.
            if (distance > 0) hit.normal = Normalize(center - hit.point);
        } else {
            hit.normal = SurfaceNormal(entry.shape, center, way);
        }
        Insert(found, count, hit, [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    };
    ColliderPlaces::solid().Along(from, way * length, radius, test);
    ColliderPlaces::passable().Along(from, way * length, radius, test);
    return count;
}

/// Triggers look for whatever is inside them.
void FindTriggered(Touches& touches) {
    const ColliderGrid& passable = ColliderPlaces::passable();
    passable.ForEach([&](const ColliderGrid::Entry& entry) {
        Collider& trigger = *entry.collider;
        if (!trigger.isTrigger()) return;
        const auto test = [&](const ColliderGrid::Entry& candidate) {
            Collider& other = *candidate.collider;
            // Two triggers meet twice in this search, and the one with the lower id reports: 4
            // finds 7, but 7 skips 4. Equality rules out the trigger itself.
            if (other.isTrigger() && other.instanceId() <= trigger.instanceId()) return;  // it looks for this one
            if (other.body() == trigger.body()) return;  // one body, or two things that never move
            if (Layers::Touch(trigger.object().layer, other.object().layer) && Overlaps(entry.shape, candidate.shape))
                touches.AddTrigger(trigger, other);
        };
        ColliderPlaces::solid().Near(entry.bounds, test);
        passable.Near(entry.bounds, test);
    });
}

}  // namespace

int Physics::Ray(const Vec3& from, const Vec3& direction, float length, LayerMask layers, std::span<RayHit> found) {
    return CastAll(from, 0, direction, length, layers, found);
}

int Physics::SphereCast(const Vec3& from, float radius, const Vec3& direction, float length, LayerMask layers,
                        std::span<RayHit> found) {
    return CastAll(from, radius, direction, length, layers, found);
}

int Physics::Overlap(const Vec3& center, float radius, LayerMask layers, std::span<Collider*> found) {
    ColliderPlaces::Follow();
    int count = 0;
    const auto test = [&](const ColliderGrid::Entry& entry) {
        // With a full list the highest ids drop out, whatever their distance.
        if (IsOn(entry, layers) && Overlaps(entry.shape, center, radius))
            Insert(found, count, entry.collider,
                   [](const Collider* a, const Collider* b) { return a->instanceId() < b->instanceId(); });
    };
    const Bounds bounds = Bounds::Around(center, Vec3(radius));
    ColliderPlaces::solid().Near(bounds, test);
    ColliderPlaces::passable().Near(bounds, test);
    return count;
}

void Physics::Step() {
    // Outlives the step, since later steps ask it which pairs had contact before.
    static Touches s_touches;
    ColliderPlaces::Follow();
    BodiesInPicture::BeginStep();
    SolidWorld::Step(Time::kStep, s_touches);
    Projectiles::Step(Time::kStep, s_touches);
    BodiesInPicture::EndStep();
    // The bodies have moved, and triggers must be tested against their new places.
    ColliderPlaces::Follow();
    FindTriggered(s_touches);
    // Comes last, so that listeners can move or switch off things without disturbing the search.
    s_touches.Deliver();
}
