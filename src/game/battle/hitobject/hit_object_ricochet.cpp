// How hit objects go on after a contact: off a wall, through something, or on to the next target.
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr std::size_t kMostFound = 100;
constexpr float kGrazing = 0.01f;
constexpr float kStrayAngle = 45;
constexpr int kBounceGuardFrames = 2;
constexpr float kBounceGuardDistance = 0.333f;
constexpr float kWallProbeHeight = 1;

}  // namespace

bool HitObjectMovement::IsBouncedOff(const Vec3& wallNormal) const {
    // Reflecting a velocity that already leads away from the wall would send it back in. Only a
    // bounce of this same frame counts.
    return _lastBounceFrame == Time::frame() && glm::dot(_velocity, wallNormal) > 0;
}

void HitObjectMovement::Bounce(const Vec3& wallNormal) {
    // A target on the open side of the wall goes before the reflection; otherwise the shot bounces
    // like any other.
    if (_signal->bounceToTarget && BounceToTarget(wallNormal)) return;
    Vec3 velocity = glm::reflect(_velocity, wallNormal);
    // Nearly parallel to the wall it would scrape along it, so it leaves within 45 degrees of the
    // normal instead, at the same speed.
    if (glm::dot(Normalize(velocity), wallNormal) < kGrazing)
        velocity = AngleAxis(Random::global().Range(-kStrayAngle, kStrayAngle), kUp) * wallNormal * Length(velocity);
    // In a corner that leads nowhere: back to where it came from.
    const Vec3 position = transform().position();
    // Applies to a bounce at most 2 frames after the last one, and only if a wall or ground edge
    // lies within 0.333 on the new way.
    if (_lastBounceFrame >= 0 && Time::frame() - _lastBounceFrame <= kBounceGuardFrames &&
        CheckWallAndGroundQuad(position, position + Normalize(velocity) * kBounceGuardDistance))
        velocity = -_velocity;
    // Set after the guard above, which needs the frame of the bounce before this one.
    _lastBounceFrame = Time::frame();
    SetVelocity(velocity);
    FaceVelocity();
}

bool HitObjectMovement::BounceToTarget(const Vec3& wallNormal) {
    if (!_followTargetActor) return false;
    const Vec3 way = Normalize(Flat(_followTargetActor->transform().position() - transform().position()));
    // A target level with the wall's plane or behind it cannot be reached by flying off the wall.
    if (glm::dot(wallNormal, way) <= 0) return false;
    _lastBounceFrame = Time::frame();
    // Takes the faster of the two: with a velocity of 6 and a _speed of 8 it leaves at 8.
    SetVelocity(way * std::max(Length(_velocity), _speed));
    FaceVelocity();
    return true;
}

bool HitObjectMovement::CheckWallAndGroundQuad(const Vec3& position, const Vec3& targetPosition) {
    std::array<RayHit, kMostFound> found;
    // The ray starts at a height of 1 whatever the height of the position, while its direction and
    // length come from the two places as given.
    const int count = Physics::Ray({position.x, kWallProbeHeight, position.z}, targetPosition - position,
                                   Length(targetPosition - position), Layers::kDefault, found);
    // The query fills only the first count entries; the rest must not be read.
    return std::any_of(found.begin(), found.begin() + count, [](const RayHit& hit) {
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        return surface == eHitSurface::Wall || surface == eHitSurface::GroundQuad;
    });
}

void HitObjectMovement::AddRicochet(Collider& collider, bool initialize) {
    if (initialize) {
        _listRicochet.clear();
        // Changes only the stored speed; the body gets it with the FlyForward in ApplyRicochet.
        if (_signal->overrideRicochetSpeed > 0) _speed = _signal->overrideRicochetSpeed;
    }
    // The newest entry is where the next jump starts from, so this has to come before
    // IsEnableRicochet and ApplyRicochet.
    _listRicochet.emplace_back(collider);
}

Collider* HitObjectMovement::GetLastRicochetCollider() const {
    return _listRicochet.empty() ? nullptr : _listRicochet.back().Get();
}

float HitObjectMovement::RicochetRange() const {
    // An affector's distance wins over the description's, and 4 applies when neither is above 0.
    if (_overrideRicochetDistanceByAffector > 0) return _overrideRicochetDistanceByAffector;
    return _signal->overrideRicochetDistance > 0 ? _signal->overrideRicochetDistance : DefaultRicochetRange;
}

bool HitObjectMovement::IsEnableRicochet(int teamId, Team::eTeamCheckFilter filter) {
    auto& battle = BattleInstanceManager::instance();
    const Collider* last = GetLastRicochetCollider();
    const Vec3 position = transform().position();
    const float range = RicochetRange();
    // The nearest new target, and the nearest of those that it has struck before.
    struct Best {
        Collider* collider = nullptr;
        float distance = 0;
        void Consider(Collider& candidate, float at) {
            // On a tie the one found first stays.
            if (!collider || at < distance) collider = &candidate, distance = at;
        }
    } fresh, again;
    const auto consider = [&](Collider& collider, const AffectorProcessor& processor) {
        const float radius = ColliderUtil::GetRadius(&collider);
        // Leaves out a collider with a negative radius and a dead actor; a processor without an
        // actor remains a candidate.
        if (radius < 0 || (processor.actor && processor.actor->actorStatus->IsDie())) return;
        if (!Team::CheckTeamFilter(teamId, collider, filter, false)) return;
        const Vec3 target = collider.transform().position();
        const auto level = [&](const Vec3& place) { return Vec3(place.x, position.y, place.z); };
        // Checked from the last one struck and not from the object itself, because ApplyRicochet
        // moves it there before it jumps.
        if (!_signal->wallThrough && _parentActorSphereCastRadiusForCheckWall > 0 && last &&
            TargetingProcessor::CheckWall(level(last->transform().position()), level(target),
                                          _parentActorSphereCastRadiusForCheckWall))
            return;
        // Measured to the edge: a middle 3 away with a radius of 0.5 counts as 2.5.
        const float distance = Length(Flat(target - position)) - radius;
        const bool known = std::find(_listRicochet.begin(), _listRicochet.end(), &collider) != _listRicochet.end();
        // Those struck before are only a second choice, and the last one is none at all, or it
        // would jump on the spot.
        if (!known)
            fresh.Consider(collider, distance);
        else if (!_signal->ricochetOneHitPerTarget && &collider != last)
            again.Consider(collider, distance);
    };

    std::array<Collider*, kMostFound> found;
    const int count = Physics::Overlap(position, range, Layers::kAll, found);
    for (int i = 0; i < count; ++i)
        if (const auto* processor = battle.GetAffectorProcessorFromCollider(found[std::size_t(i)]))
            consider(*found[std::size_t(i)], *processor);
    if (_signal->useTimerRicochet) {  // it also finds who cannot be touched at the moment
        for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList()) {
            Collider* collider = monster ? monster->GetCollider() : nullptr;
            if (!collider || collider->enabled() || !OnOffColliderAffector::IsActive(*monster->affectorProcessor))
                continue;
            // This list is not bound to the range as the overlap is, so the same edge distance is
            // tested here.
            if (Length(Flat(collider->transform().position() - position)) - ColliderUtil::GetRadius(collider) <= range)
                consider(*collider, *monster->affectorProcessor);
        }
    }

    // With nobody new left, the chain forgets all but the last. After A, B and C, a jump back to A
    // leaves only C listed, so B counts as new next time. The list cannot be empty here, since
    // again holds only listed colliders.
    if (!fresh.collider && again.collider) _listRicochet.erase(_listRicochet.begin(), _listRicochet.end() - 1);
    _nextReservedRicochetTargetCollider = fresh.collider ? fresh.collider : again.collider;
    return bool(_nextReservedRicochetTargetCollider);
}

bool HitObjectMovement::ApplyRicochet(bool& colliderEnabled) {
    const Collider* last = GetLastRicochetCollider();
    // On this return colliderEnabled stays as the caller set it.
    if (!last || !_nextReservedRicochetTargetCollider) return false;
    colliderEnabled = last->enabled();
    const Vec3 from = last->transform().position();
    // Starts from the middle of the one it leaves, at its own height, so that the way below
    // matches the real flight.
    transform().SetPosition({from.x, transform().position().y, from.z});
    const Vec3 way = Flat(_nextReservedRicochetTargetCollider->transform().position() - from);
    transform().SetForward(way);
    FlyForward();
    // Time until it arrives: 6 away at a speed of 12 takes 0.5. A speed of 0 would give no time,
    // so none is set.
    if (_signal->useTimerRicochet && _speed > 0) _nextReservedRicochetRemainTime = Length(way) / _speed;
    return true;
}
