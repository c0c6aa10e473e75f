/*
 * Finds whom an area or a thick ray strikes and brings them its effects. CheckHitArea and
 * CheckSphereCast ask physics for colliders, sort out those of the wrong team or shape, and let
 * MayStrike decide about the rest; then a target is remembered, gets its effects through Apply and
 * shows the hit. A HitStrike remembers whom it has struck itself, while the HitGates, where there
 * are any, hold what has to last beyond it. Remembering has to come before applying, since an
 * effect may set off further hits while the loop is still running.
 */
#include "game/battle/hitobject/hit_strike.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/basics/scene_news.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_effect.h"
#include "game/battle/hitobject/hit_gates.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/looks/hit_blink.h"

namespace {

// The arrays of this size are local to each call, so a hit that starts inside another one's loop
// does not overwrite what the outer one has found.
constexpr std::size_t kMostFound = 100;
constexpr float kTowardsAttacker = 0.7f;  // of the radius: where a hit is seen on a body
// Used as a negative radius: an area of 2 m strikes feet up to 1.9 m from its centre.
constexpr float kMercy = 0.1f;            // metres from the edge of what strikes feet: one of them is out

}  // namespace

// Shares ownership of the description, which therefore has to be held by a shared_ptr already. The
// gates are not owned and may be null.
HitStrike::HitStrike(const MeHitObject& meHit, std::shared_ptr<const StatusBase> statusBase,
                     const StatusStructForHitObject& attacker, HitGates* gates)
    : _meHit(meHit.shared_from_this()), _statusBase(std::move(statusBase)), _attacker(attacker), _gates(gates) {}

void HitStrike::Apply(AffectorProcessor& processor, const Vec3& hitNormal, const Vec3& point,
                      const Vec3& normal) const {
    const HitParameter hit{hitNormal, point, normal, _statusBase, _attacker};
    // An effect may remove its target. The reference notices that, and the remaining effects are
    // left out.
    const Ref<AffectorProcessor> struck(processor);
    for (const std::string& id : _meHit->affectorValueIdList)
        if (struck) processor.ApplyAffectorValue(id, hit);
    // With effects it is the damage that lets its target flash.
    if (!_meHit->affectorValueIdList.empty()) return;
    // Reached only when the list of effects is empty, so nothing above can have removed the
    // target.
    if (_meHit->showHitBlink) HitBlink::ShowHitBlink(processor.object());
    if (_meHit->showHitRimBlink) HitRimBlink::ShowHitRimBlink(processor.object(), normal);
}

bool HitStrike::MayStrike(AffectorProcessor& processor) const {
    if (_meHit->onlyBosses) {
        const auto* monster = processor.object().Get<MonsterActor>();
        if (!monster || !monster->bossMonster) return false;
    }
    // Repeated hits need gates to keep their intervals; without them such a hit strikes nobody.
    if (!_gates) return !_meHit->useHitStay;
    if (_meHit->oneHitPerTarget && _gates->IsStruck(processor)) return false;
    return !_meHit->useHitStay || _gates->CheckHitStayInterval(processor, *_meHit, _attacker);
}

bool HitStrike::IsStruckNow(const AffectorProcessor& processor) const {
    // Only the first _struckCount entries are filled; those behind them must not be compared.
    const auto end = _struck.begin() + std::ptrdiff_t(_struckCount);
    return std::find(_struck.begin(), end, &processor) != end;
}

void HitStrike::Remember(AffectorProcessor& processor) {
    // The gates are told only when a target may be struck just once. The list below serves every
    // hit, so that one pass does not strike the same target twice.
    if (_gates && _meHit->oneHitPerTarget) _gates->Remember(processor);
    if (_struckCount < _struck.size()) _struck[_struckCount++] = &processor;
}

float HitStrike::GetAreaRotationY(const MeHitObject& meHit, float lifeTimeRatio) {
    if (meHit.RangeSignal || !meHit.useAreaRotationYChange) return meHit.areaRotationY;
    // Sweeps the area while it lasts: from 0 to 90 degrees it stands at 45 after half its life.
    return Lerp(meHit.areaRotationY, meHit.targetAreaRotationY, lifeTimeRatio);
}

float HitStrike::HalfWidthAngle(float distance, float radius) {
    // The angle in degrees that half a body covers, seen from the centre: 0.45 m at a distance of
    // 3 m make about 8.5.
    return std::atan2(radius, distance) / kDegrees;
}

Vec3 HitStrike::GetAreaForward(const MeHitObject& meHit, const Vec3& forward, float lifeTimeRatio) {
    return meHit.applyRootTransformRotation ? forward
                                            : AngleAxis(GetAreaRotationY(meHit, lifeTimeRatio), kUp) * forward;
}

bool HitStrike::IsInArea(const MeHitObject& meHit, float size, const Vec3& forward, const Vec3& away, float radius) {
    const float distance = Length(away);
    // A negative radius turns every test below from "touches" into "is inside by that much", also
    // at the edge of the hole and at the sides.
    if (meHit.onlyFeet) radius = -kMercy;
    // Spared only if the whole body is in the hole: with a minimum of 2 m, a radius of 0.45 m at
    // 1.4 m ends at 1.85. The size of the hit widens the outer edge alone.
    const bool isInHole = meHit.areaDistanceMin > 0 && distance + radius < meHit.areaDistanceMin;
    if (isInHole || distance - radius > meHit.areaDistanceMax * size) return false;
    // Zero in both means that there is no rectangle. Otherwise x limits the way to the sides and y
    // the way ahead and back, on top of the distance.
    const Vec2& half = meHit.areaHalfSize;
    if (half != Vec2(0) && (std::fabs(glm::dot(away, glm::cross(kUp, forward))) - radius > half.x ||
                            std::fabs(glm::dot(away, forward)) - radius > half.y))
        return false;
    // The body's own half angle is taken off, so that its edge counts and not its middle: in a
    // half circle, a target 95.7 degrees off with 8.5 of its own is still struck, as 87.2 is below
    // 90.
    return meHit.areaAngle >= 360 ||
           AngleBetween(forward, away) - HalfWidthAngle(distance, radius) <= meHit.areaAngle * 0.5f;
}

bool HitStrike::IsInSector(const Sector& sector, const Vec3& away, float radius, float foot, float height) const {
    // In height, the body from foot to head has to overlap the area's band. With a band from 0 to
    // 2 m, a foot at 2.5 m is above it.
    return IsInArea(*_meHit, _attacker.size, sector.forward, away, radius) &&
           foot <= sector.position.y + _meHit->areaHeightMax &&
           foot + height >= sector.position.y + _meHit->areaHeightMin;
}

// An attacker below the ground strikes from where its area is.
bool HitStrike::IsBehindWall(const Sector& sector, const Vec3& away) const {
    Vec3 from = sector.position;
    const bool fromBelow =
        _meHit->lifeTime > 0 && std::fabs(_meHit->areaHeightMin - BurrowAffector::s_BurrowPositionY) < 0.01f;
    // If the attacker is gone, the ray starts from the area's position.
    const Actor* actor = BattleInstanceManager::instance().FindActorByInstanceId(_attacker.actorInstanceId);
    if (!fromBelow && actor) from = actor->transform().position();
    const Vec3 way = Flat(sector.position + away - from);
    Vec3 point, normal;
    return HitObject::CheckRaycastWall(from, Normalize(way), Length(way), _meHit->raycastWallHeight, point, normal);
}

void HitStrike::CheckHitArea(const Vec3& position, const Vec3& forward, double gatePillarCompareTime,
                             float lifeTimeRatio) {
    auto& battle = BattleInstanceManager::instance();
    // The sphere only has to be large enough, as IsInSector does the exact work. The corner of a
    // space as high as it is wide lies 1.42 times as far as its side, which the factor 1.5 below
    // covers.
    const float reach = std::max(
        {std::fabs(_meHit->areaHeightMin), std::fabs(_meHit->areaHeightMax), _meHit->areaDistanceMax * _attacker.size});
    const Sector sector{position, GetAreaForward(*_meHit, forward, lifeTimeRatio)};

    std::array<Collider*, kMostFound> found;
    const int count = Physics::Overlap(position, 1.5f * reach, Layers::kAll, found);
    for (int i = 0; i < count; ++i) {
        Collider& collider = *found[std::size_t(i)];
        AffectorProcessor* processor = battle.GetAffectorProcessorFromCollider(&collider);
        // Also keeps somebody with several colliders from being struck once for each.
        if (!processor || IsStruckNow(*processor)) continue;
        if (!Team::CheckTeamFilter(_attacker.teamId, collider, _meHit->teamCheckType)) continue;
        const float radius = ColliderUtil::GetRadius(&collider), height = ColliderUtil::GetHeight(&collider);
        // A negative measure means that the collider has no usable body shape.
        if (radius < 0 || height < 0) continue;
        const Vec3 target = collider.transform().position(), away = Flat(target - position);
        if (!IsInSector(sector, away, radius, target.y, height)) continue;
        if (_meHit->checkRaycastWallInArea && IsBehindWall(sector, away)) continue;
        // Asked last, so that the gates are consulted only for those whom the area really reaches.
        if (!MayStrike(*processor)) continue;
        Remember(*processor);

        if (battle.post == &collider) SceneNews::postStruck(_attacker.teamId, gatePillarCompareTime);
        const Vec3 normal = Normalize(-away);
        // Shows the hit on the side that faces the centre, 0.7 of the radius out and halfway up
        // the area's band: for 0 to 2 m that is 1 m above the foot.
        Vec3 point = target + normal * (radius * kTowardsAttacker);
        point.y = target.y + (_meHit->areaHeightMin + _meHit->areaHeightMax) * 0.5f;
        Apply(*processor, sector.forward, point, normal);
        HitEffect::ShowHitEffect(*_meHit, _attacker.teamId, point, normal);
        HitEffect::ShowHitEffectLineRenderer(*_meHit, _attacker.teamId, position, point);
        if (!_meHit->applyCollisionDamageInterval || !_attacker.monsterActor) continue;
        // Looked up after the effects have run, because they may have removed the attacker; then
        // the cast gives null and nothing happens.
        if (auto* monster = dynamic_cast<MonsterActor*>(battle.FindActorByInstanceId(_attacker.actorInstanceId)))
            monster->ApplyCollisionStayInterval(_meHit->useHitStay ? std::max(_meHit->hitStayInterval, 0.f) : 0);
    }
}

Vec3 HitStrike::CheckSphereCast(const Vec3& from, const Vec3& direction) {
    auto& battle = BattleInstanceManager::instance();
    float reach = _meHit->defaultSphereCastDistance;
    Vec3 end = from + direction * reach;
    std::array<RayHit, kMostFound> found;
    const int count = Physics::SphereCast(from, _meHit->sphereCastRadius, direction, reach, Layers::kAll, found);
    // The hits have to come in order of distance: the first surface that stops the ray gives its
    // length. A plane does so whatever the description lets through.
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = found[std::size_t(i)];
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        const bool stops = surface == eHitSurface::Plane ||
                           (surface == eHitSurface::GroundQuad && !_meHit->quadThrough) ||
                           ((surface == eHitSurface::Wall || surface == eHitSurface::Barrier) && !_meHit->wallThrough);
        if (!stops) continue;
        reach = hit.distance;
        end = hit.point;
        break;
    }

    int passed = 0;
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = found[std::size_t(i)];
        // Behind the stopping surface nobody is struck; at exactly its distance somebody still is.
        if (hit.distance > reach) break;
        AffectorProcessor* processor = battle.GetAffectorProcessorFromCollider(hit.collider);
        if (!processor || hit.collider->isTrigger() || IsStruckNow(*processor)) continue;
        if (!Team::CheckTeamFilter(_attacker.teamId, *hit.collider, _meHit->teamCheckType)) continue;
        if (ColliderUtil::GetRadius(hit.collider) < 0) continue;
        // Somebody whom MayStrike refuses is still a body in the way and uses up a pass below.
        if (MayStrike(*processor)) {
            Remember(*processor);
            Apply(*processor, direction, hit.point, hit.normal);
            HitEffect::ShowHitEffect(*_meHit, _attacker.teamId, hit.point, hit.normal);
        }
        // With one pass allowed, the first target raises the count to 1 and the second one ends
        // the ray at its own hit point. Below 0 nothing is counted.
        if (_meHit->monsterThroughCount >= 0 && passed++ == _meHit->monsterThroughCount) return hit.point;
    }
    return end;
}

bool HitObject::CheckRaycastWall(const Vec3& areaPosition, const Vec3& areaForward, float maxDistance,
                                 float raycastWallHeight, Vec3& contactPoint, Vec3& contactNormal) {
    std::array<RayHit, kMostFound> found;
    // The height is one in the world and replaces that of the area, so the ray runs at the same
    // level whatever the ground is like.
    const int count = Physics::Ray({areaPosition.x, raycastWallHeight, areaPosition.z}, areaForward, maxDistance,
                                   Layers::kDefault, found);
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = found[std::size_t(i)];
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        // Bodies and colliders without a surface of their own give no shade. The contact is
        // written only when a wall is found, so callers must not read it after false.
        if (surface == eHitSurface::None || surface == eHitSurface::Actor) continue;
        contactPoint = hit.point;
        contactNormal = hit.normal;
        return true;
    }
    return false;
}
