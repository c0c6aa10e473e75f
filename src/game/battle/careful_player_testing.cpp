/*
 * Steers a hero through virtual axes as a watchful person would. Steer asks WayOutOfDanger, which
 * lets Look note new shots, traps and warnings, each with the time from which it counts. DangerAt
 * adds up how deep a place lies in everything noticed, and the least dangerous of sixteen
 * directions wins. Where nothing threatens, WayToStrike leads to the nearest foe or away from a
 * boss that is too close. The chosen direction stays in _way, which Steer writes to the axes and
 * later frames compare with.
 */
#include "game/battle/careful_player_testing.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/defence_affectors.h"

#include "data/actor_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/input/virtual_axes.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/trap.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

constexpr float kHeroRadius = 0.45f;
constexpr float kHurts = 0.3f;  // of an attack: nobody runs from what touches less hard
// Also the least radius for shots whose collider has no measure, where GetRadius answers -1.
constexpr float kShotRadius = 0.3f;
constexpr float kShotSight = 0.7f;  // seconds that a shot is away
constexpr float kStep = 0.7f;       // metres that it thinks ahead
constexpr double kNever = 1e9;
constexpr float kLeastSteps = 0.2f;  // seconds in one direction: nobody changes his mind in every frame

// Metres from the place to the nearest point of the ground, 0 inside. Without a ground the field
// counts as 12 by 18 around the origin.
float OutsideBy(const Vec3& place) {
    if (const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround)
        return Length(Flat(ground->SamplePositionInQuadBound(place) - place));
    return std::max(std::max(std::fabs(place.x) - 6, std::fabs(place.z) - 9), 0.f);
}

/// How far it is to the nearest shade, or out of a wave; 0 where no light falls.
float WayToShade(const LightFan& light, const Vec3& place) {
    constexpr float kPillar = 1.5f;  // one stands close behind it, not in it
    const Vec3 middle = light.transform().position(), there = Flat(place - middle);
    float least = light.range();
    // In a fan the way out leads sideways over its nearer edge. Outside of it the angle turns
    // negative, and the last line makes that 0.
    if (light.angle < 360) {
        const float inside = light.angle / 2 - AngleBetween(light.transform().forward(), there);
        least = kHeroRadius + Length(there) * std::sin(inside * kDegrees);
    }
    // A wave is dangerous only between its inner and outer rim. With a range of 10 and an inner of
    // 0.8, somebody at 9 is 1 from both and gets 1.45.
    if (light.inner > 0) {
        const float before = Length(there) - light.inner * light.range(), beyond = light.range() - Length(there);
        least = std::max(kHeroRadius + std::min(before, beyond), 0.f);
    }
    const std::vector<float>& reach = light.reach();
    // Each direction is looked at together with those two before and after it. Adding to i rather
    // than subtracting from the size keeps a short or empty list from wrapping around.
    for (std::size_t i = 2; i + 2 < reach.size(); ++i) {
        // Not on its very edge.
        const float begins = std::max({reach[i - 2], reach[i], reach[i + 2]}) + kPillar;
        // Shade begins behind the farthest of the three. Who is already deeper than that along
        // this direction only has to step aside, so the nearest point is level with him.
        const Vec3 way = light.Direction(i), shade = way * std::max(begins, glm::dot(there, way));
        if (Length(shade) >= light.range() || OutsideBy(middle + shade) > 0) continue;
        // A wall in between means walking round it, which counts as 1.5 metres more.
        const float around = TargetingProcessor::CheckWall(place, middle + shade, 0.3f) ? kPillar : 0;
        least = std::min(least, Length(there - shade) + around);
    }
    return std::max(least - 0.2f, 0.f);
}

/// Ropes and lines, many at once.
float DangerOfLanes(const SceneObject& warning, const Vec3& place) {
    std::vector<SoftShape*> lanes;
    warning.GetAllInChildren(lanes);
    float danger = 0;
    for (const SoftShape* lane : lanes) {
        if (lane->object().name == "Safe") continue;
        const float scale = lane->transform().scale().x;
        // The inverse transform takes the scale out, and multiplying puts it back, so that the
        // depth comes out in metres. This counts on the same scale along x and z.
        const Vec3 inside = lane->transform().InverseTransformPoint(place) * scale;
        // The size reaches from the middle to the edge. With 1 to each side, somebody 0.3 off the
        // middle line is 1.15 deep, if the ends are farther off. The nearer edge counts.
        danger = std::max(danger, kHeroRadius + std::min(lane->size.x * scale - std::fabs(inside.x),
                                                         lane->size.y * scale - std::fabs(inside.z)));
    }
    return danger;
}

/// Weights, side by side.
float DangerOfCircles(const AttackIndicator& warning, const Vec3& place) {
    std::vector<SoftShape*> circles;
    warning.object().GetAllInChildren(circles);
    float danger = 0;
    for (const SoftShape* circle : circles) {
        if (circle->shape != eEffectShape::Warning) continue;
        const Transform& shape = circle->transform();
        danger =
            std::max(danger, circle->size.x * shape.scale().x + kHeroRadius - Length(Flat(place - shape.position())));
    }
    return danger;
}

/// Within a fan of that many half turns around where he looks from its tip.
float DangerOfFan(float halfTurns, float dangerOfAll, const Vec3& inside, float distance) {
    // So close to the tip the angle says nothing, as his body covers it.
    if (distance <= kHeroRadius) return dangerOfAll;
    const float beside = AngleBetween(kForward, inside) - halfTurns * 180;
    // His body still touches the fan a little beside its edge: at 2 metres by about 12.7 degrees.
    if (beside > std::atan2(kHeroRadius, distance) / kDegrees) return 0;
    constexpr float kLeastArc = 3;  // its tip is no way out: somebody stands there
    // The way out is measured along the arc. At 2 metres from the tip and 30 degrees inside the
    // edge it counts as at 3 metres: 0.45 + 1.57, about 2.02, unless the outer rim is nearer.
    // Results below 0 are left to the callers.
    return std::min(dangerOfAll, kHeroRadius + std::max(distance, kLeastArc) * -beside * kDegrees);
}

/// Wings, a skirt or the beats of a drum: several around one middle.
float DangerOfFans(const AttackIndicator& warning, const Vec3& place) {
    std::vector<SoftShape*> fans;
    warning.object().GetAllInChildren(fans);
    float danger = 0;
    for (const SoftShape* fan : fans) {
        if (fan->shape != eEffectShape::Cone) continue;
        const Transform& shape = fan->transform();
        const float scale = shape.scale().x;
        const Vec3 inside = Flat(shape.InverseTransformPoint(place)) * scale;
        const float distance = Length(inside), dangerOfAll = fan->size.x * scale + kHeroRadius - distance;
        danger = std::max(danger, DangerOfFan(fan->progress, dangerOfAll, inside, distance));
    }
    return danger;
}

/// Of all that is round, some leave a safe place in their middle.
float DangerOfRing(float safeRadius, float dangerOfAll, float distance) {
    // With a safe radius of 2, somebody 1 metre from the middle is in no danger, while at 1.8 his
    // body sticks out by 0.25.
    return std::max(safeRadius > 0 ? std::min(dangerOfAll, distance + kHeroRadius - safeRadius) : dangerOfAll, 0.f);
}

/// Some drift over the floor.
const SoftShape* FindSafePlace(const SceneObject& warning) {
    std::vector<SoftShape*> shapes;
    warning.GetAllInChildren(shapes);
    const auto safe =
        std::ranges::find_if(shapes, [](const SoftShape* shape) { return shape->object().name == "Safe"; });
    return safe == shapes.end() ? nullptr : *safe;
}

// The order of the cases matters, as each takes for granted that those before it did not fit. What
// is left at the end is round, with or without a safe middle.
float DangerOfWarning(const AttackIndicator& warning, const Vec3& place) {
    if (const auto* light = warning.object().GetInChildren<LightFan>()) return WayToShade(*light, place);
    const Transform& shape = warning.lineRootTransform ? warning.lineRootTransform->transform : warning.transform();
    const Vec3 inside = Flat(shape.InverseTransformPoint(place));
    const Vec3 scale = shape.scale();
    // A line is one unit long and one wide before scaling, so z from 0 to 1 is its length and half
    // of the scale its half width. With a scale of 2 and 0.2 off the middle he is 1.05 deep.
    if (warning.lineRootTransform)
        return inside.z > 0 && inside.z < 1
                   ? std::max(0.5f * scale.x + kHeroRadius - std::fabs(inside.x) * scale.x, 0.f)
                   : 0;
    const auto* look = warning.object().GetInChildren<SoftShape>();
    if (look && IsLane(look->shape)) return DangerOfLanes(warning.object(), place);
    if (look && look->shape == eEffectShape::Warning && !warning.Get<SoftShape>())
        return DangerOfCircles(warning, place);
    if (look && look->shape == eEffectShape::Cone) return DangerOfFans(warning, place);
    const float distance = Length(inside) * scale.x;
    const float danger = (look ? look->size.x : 1) * scale.x + kHeroRadius - distance;
    const SoftShape* safe = FindSafePlace(warning.object());
    const float safeRadius = (safe ? safe->size.x : look ? look->inner * look->size.x : 0) * scale.x;
    // A safe place may have drifted off the middle of the warning, so the distance to it is taken
    // from where it is now.
    const float toSafe = safe ? Length(Flat(place - safe->transform().position())) : distance;
    return DangerOfRing(safeRadius, danger, toSafe);
}

/// Ground that burns, or a beam that turns: he keeps away from both its sides. Some of it creeps, and has come so much
/// further when he gets there.
float DangerOfArea(const HitObject& area, const Vec3& place, const Vec3& creeps = Vec3(0)) {
    const Vec3 there = Flat(place - area.transform().position() - creeps);
    const auto* light = area.object().GetInChildren<LightFan>();
    if (!light) {
        const auto* look = area.object().GetInChildren<SoftShape>();
        if (look && IsLane(look->shape)) return DangerOfLanes(area.object(), place);
        const MeHitObject* hit = area.signal();
        // Only a lasting hit makes the ground itself dangerous.
        if (!hit || !hit->useHitStay) return 0;
        const float distance = Length(there), danger = hit->areaDistanceMax + kHeroRadius - distance;
        if (hit->areaAngle >= 360) return DangerOfRing(hit->areaDistanceMin, danger, distance);
        const Vec3 inside = Flat(area.transform().InverseTransformPoint(place));
        return std::max(DangerOfFan(hit->areaAngle / 360, danger, inside, distance), 0.f);
    }
    const float beside = AngleBetween(area.transform().forward(), there) - light->angle / 2;
    // A beam counts at any distance: 2 at its edge, more within, and falling to 0 at 45 degrees
    // beside it. At 15 degrees beside it 1.33 is left.
    return std::max(45 - beside, 0.f) / 45 * 2;
}

float DangerOfShot(const HitObject& shot, const Vec3& place) {
    const Body* body = shot.Get<Body>();
    const Vec3 velocity = body ? Flat(body->velocity()) : Vec3(0);
    const float speed = Length(velocity);
    constexpr float kSteps = 0.4f;  // seconds
    const bool isGround = shot.signal() && shot.signal()->useHitStay && !shot.GetCollider();
    // What is slow or lies on the ground is judged where it is now and where it will be in 0.4
    // seconds, and the worse of the two counts. This also keeps the division below from a speed
    // near 0.
    if (speed < 1 || isGround) return std::max(DangerOfArea(shot, place), DangerOfArea(shot, place, velocity * kSteps));
    const Vec3 there = Flat(place - shot.transform().position()), way = velocity / speed;
    const float ahead = glm::dot(there, way);
    // A shot that has passed him is no danger, nor is one more than 0.7 seconds away: at a speed
    // of 10 that is 7 metres.
    if (ahead < 0 || ahead > speed * kShotSight) return 0;
    const float radius = std::max(ColliderUtil::GetRadius(shot.Get<Collider>()), kShotRadius);
    // What counts is how close it will pass. With a radius of 0.3 and 0.5 beside him, 0.25 is
    // left.
    return std::max(kHeroRadius + radius - Length(there - way * ahead), 0.f);
}

// The depth to the nearest side, seen from above; the height does not matter. A trap must carry a
// collider.
float DangerOfTrap(const Trap& trap, const Vec3& place) {
    const Bounds bounds = trap.Get<Collider>()->bounds().Grown(kHeroRadius);
    const Vec3 inside = glm::min(place - bounds.min, bounds.max - place);
    return std::max(std::min(inside.x, inside.z), 0.f);
}

bool IsBlocked(const Vec3& position, const Vec3& place) {
    return TargetingProcessor::CheckWall(position, place, 0.3f) || IsWaterBetween(position, place);
}

bool IsFree(const Vec3& position, const Vec3& place) {
    return OutsideBy(place) <= 0 && !IsBlocked(position, place);
}

}  // namespace

// Feels along the way for the Brink layer with a sphere of 0.3, lifted off the floor. Only the
// number of hits is used, so it does not matter that the next call overwrites the buffer.
bool IsWaterBetween(const Vec3& position, const Vec3& target) {
    static std::array<RayHit, 4> s_hits;
    const Vec3 way = Flat(target - position);
    return Physics::SphereCast(Flat(position) + kUp, 0.3f, Normalize(way), Length(way), Layers::Mask("Brink"), s_hits) >
           0;
}

// Steer writes to these two axes, so they are registered before its first call.
CarefulPlayer::CarefulPlayer(PlayerActor& hero, Care care) : _hero(hero), _care(care) {
    VirtualAxes::Register("Horizontal");
    VirtualAxes::Register("Vertical");
}

/// What appears together and looks alike is seen as one. The eyes lag behind by two glances at most: what is more than
/// that is a picture of its own.
double CarefulPlayer::NoticeAt(const SceneObject& object) {
    constexpr double kTogether = 0.15;
    const double now = Time::now();
    if (object.name != _lastSight || now > _lastSightAt + kTogether) {
        // With a glance of 0.25 and a reaction of 0.38, a sight at 10 is noticed at 10.38 and
        // keeps the eyes busy until 10.25. Another picture at 10.1 has to wait for that and is
        // noticed at 10.63.
        const double looksAt = std::clamp(_eyesFreeAt, now, now + 2 * _care.glanceSeconds);
        _eyesFreeAt = looksAt + _care.glanceSeconds;
        _lastNoticedAt = looksAt + _care.reactionSeconds;
        _lastSight = object.name;
    }
    // Moves on with every sight, so a volley stays one picture as long as no gap is longer than
    // 0.15 seconds, however long it lasts.
    _lastSightAt = now;
    return _lastNoticedAt;
}

// Whatever is gone or switched off is forgotten first. If the same object is switched on again
// later, it is a new threat and is noticed anew.
void CarefulPlayer::Look() {
    std::erase_if(_seen, [](const Threat& threat) { return !threat.object || !threat.object->activeInHierarchy(); });
    const auto note = [this](SceneObject& object) {
        for (const Threat& threat : _seen)
            if (threat.object == &object) return;
        // Luck is asked once for each threat. What it misses stays in the list with kNever, or
        // else it would get another chance in each frame and be noticed sooner or later.
        _seen.push_back({object, _luck.Chance(_care.attention) ? NoticeAt(object) : kNever});
    };
    for (SceneObject* root : Scene::roots()) {
        if (!root->activeSelf()) continue;
        std::vector<HitObject*> shots;  // some belong to a pattern
        root->GetAllInChildren(shots);
        // Shots count only if they belong to the monsters; traps and warnings count whoever they
        // belong to.
        for (const HitObject* shot : shots)
            if (shot->object().activeInHierarchy() && shot->statusStructForHitObject().teamId == Team::DefaultMonster)
                note(shot->object());
        std::vector<Trap*> traps;
        root->GetAllInChildren(traps);
        for (const Trap* trap : traps)
            if (trap->object().activeInHierarchy()) note(trap->object());
        std::vector<AttackIndicator*> warnings;
        root->GetAllInChildren(warnings);
        for (AttackIndicator* warning : warnings)
            if (warning->object().activeInHierarchy()) note(warning->object());
    }
}

// Dangers are added up, so that a place where two overlap is worse than one with either alone.
// Bodies of monsters count at once, without having been noticed.
float CarefulPlayer::DangerAt(const Vec3& place) const {
    float danger = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (monster->cachedMonsterTableData().collisionDamageRate < kHurts) continue;
        const float distance = Length(Flat(monster->transform().position() - place));
        danger += std::max(ColliderUtil::GetRadius(monster->GetCollider()) + kHeroRadius + 0.1f - distance, 0.f);
    }
    for (const Threat& threat : _seen) {
        if (Time::now() < threat.noticedAt) continue;
        if (const auto* warning = threat.object->Get<AttackIndicator>()) danger += DangerOfWarning(*warning, place);
        if (const auto* shot = threat.object->Get<HitObject>()) danger += DangerOfShot(*shot, place);
        if (const auto* trap = threat.object->Get<Trap>()) danger += DangerOfTrap(*trap, place);
    }
    return danger;
}

Vec3 CarefulPlayer::WayToStrike() {
    const Vec3 position = _hero.transform().position();
    // Longer than any real way: if no foe is nearer than 1000, he stands still.
    Vec3 way(1000, 0, 0);
    float reach = 0;  // of a boss that walks into him
    bool throwsBack = false;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (OnOffColliderAffector::IsActive(*monster->affectorProcessor)) continue;  // nobody strikes it in the dark
        const Vec3 there = Flat(monster->transform().position() - position);
        if (Length(there) >= Length(way)) continue;
        way = there;
        reach = monster->bossMonster ? ColliderUtil::GetRadius(monster->GetCollider()) + kHeroRadius : 0;
        throwsBack = monster->affectorProcessor->First<ReflectDamageAffector>();
    }
    const float distance = Length(way), range = _hero.playerAI->currentAttackRange();
    if (distance >= 1000) return _way = Vec3(0);
    way /= distance;
    // Everybody strikes a boss from as far away as he can: a step closer he would only stand in his way.
    constexpr float kSurely = 0.3f;
    // Range is counted to the edge of a boss. With a range of 5 and a boss of radius 1 the reach
    // is 1.45, and he walks up until 5.7.
    if (distance > std::max(range, reach > 0 ? range + reach - kHeroRadius - kSurely : 0)) return _way = way;
    if (_care.stands) return _way = Vec3(0);
    // Who strikes from afar walks off when a boss gets too close, in a circle around the middle of the field. So does
    // everybody while blows come back: whoever walks strikes nothing.
    const bool tooClose =
        throwsBack || (reach > 0 && range > 4 && distance < reach + (SquaredLength(_way) > 0 ? 2.f : 0.8f));
    const Vec3 aside(way.z, 0, -way.x);
    for (const float side : {0.7f, -0.7f}) {
        // Back and to one side, with a pull towards the origin that grows with the distance from
        // it. The other side is tried if the first is blocked or loses sight of the foe.
        const Vec3 off = Normalize(aside * side - way - position * 0.12f);
        const Vec3 place = position + off * kStep;
        const bool staysInSight = !TargetingProcessor::CheckWall(place, position + way * distance, 0.3f);
        if (tooClose && staysInSight && IsFree(position, place)) return _way = off;
    }
    return _way = Vec3(0);
}

Vec3 CarefulPlayer::WayOutOfDanger() {
    if (_care.stands) return Vec3(0);
    // Looks before any of the early answers below, because the time of a sight is taken when it is
    // first noted. Looking later would delay the reaction too.
    Look();
    const Vec3 position = _hero.transform().position();
    // Until _turnsAt the thumb still holds the old direction, then it keeps to _escape until
    // _fleesUntil. Only after that is the danger weighed again.
    if (Time::now() < _turnsAt) return _way;
    if (Time::now() < _fleesUntil) return _way = _escape;
    if (DangerAt(position) <= 0) return Vec3(0);
    float least = 1e9f;
    for (int i = 0; i < 16; ++i) {
        const Vec3 way = AngleAxis(22.5f * float(i), kUp) * kForward;
        const Vec3 place = position + way * kStep, further = place + way * kStep;
        // Looks one step and two steps ahead, and the second counts less. Turning by more than
        // about 60 degrees costs a little, so that he keeps his direction where two are nearly as
        // good.
        const float danger = DangerAt(place) + DangerAt(further) * 0.4f + OutsideBy(further) +
                             (IsBlocked(position, further) ? 1.f : 0.f) + (Length(way - _way) > 1 ? 0.05f : 0);
        if (danger >= least) continue;
        least = danger;
        _escape = way;
    }
    constexpr float kTurn = 0.5f;  // less than that the thumb does by itself
    // A difference of 0.5 is a turn of about 29 degrees. Setting off from standing still is more
    // than that too, so it takes the finger's time.
    _turnsAt = Time::now() + (Length(_escape - _way) > kTurn ? _care.fingerSeconds : 0);
    _fleesUntil = _turnsAt + kLeastSteps;
    return Time::now() < _turnsAt ? _way : _way = _escape;
}

void CarefulPlayer::Steer() {
    // WayToStrike overwrites _way, so it may be asked only when there is no way out to follow.
    // That includes the moment in which the thumb has yet to leave its rest.
    if (WayOutOfDanger() == Vec3(0)) WayToStrike();
    VirtualAxes::Set("Horizontal", _way.x);
    VirtualAxes::Set("Vertical", _way.z);
}
