/*
 * Fires a fan from beside the attacker and, if asked to, bends its shots round to foes. For each
 * shot FireFan picks a foe, sets the strength, generates the hit, then adds the curve and the
 * light that goes with it. The list of foes already sought lives for one fan only, so the fans of
 * two sides choose independently.
 */
#include "game/attacks/patterns/side_fan_generators.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kOutside = 1.2f;  // of the attacker's radius
constexpr float kHeight = 1;
constexpr float kReach = 4, kReachAllTheWay = 8;  // metres, of shots that come round
/// Of their strength, where they find nobody at their side: whoever stands before the attacker is struck anyway.
constexpr float kAllTheWay = 0.2f;

/// The nearest on that side, but for those whom another shot seeks.
MonsterActor* FindFoe(const Actor& attacker, const Vec3& side, float reach,
                      const std::vector<const MonsterActor*>& sought = {}) {
    const Vec3 place = attacker.transform().position();
    // The dot product keeps those in the half plane towards that side; a foe exactly across from
    // it counts for neither side.
    return attacker.targetingProcessor->FindNearestFoe(place, reach, [&](const MonsterActor& foe) {
        return glm::dot(foe.transform().position() - place, side) > 0 && std::ranges::count(sought, &foe) == 0;
    });
}

}  // namespace

void SideFanGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&SideFanGenerator::betweenAngle, &SideFanGenerator::curveRadius>();
    fields.AddOptional<&SideFanGenerator::light>();
}

// The start is in the attacker's space and turns with him, while the shots' angles are in world
// space, hence yaw() is added to the side.
void SideFanGenerator::FireFan(float side) {
    const float radius = ColliderUtil::GetRadius(_parentActor->GetCollider());
    const Vec3 beside = AngleAxis(side, kUp) * kForward * (radius * kOutside) + kUp * kHeight;
    const Vec3 from = _parentActor->transform().TransformPoint(beside);
    std::vector<const MonsterActor*> sought;
    for (int i = 0; i < _initializedCreateCount; ++i) {
        const Quat way = Turned(FanAngle(i, _initializedCreateCount, yaw() + side, betweenAngle), true);
        const Vec3 outwards = AngleAxis(yaw() + side, kUp) * kForward;
        // Generate works with the strength in _origin, so it is lowered for this one shot and put
        // back before anything can skip the rest of the round.
        const float strength = _origin.strength;
        // With one foe on this side and three shots, the first takes him. The others seek somebody
        // on the far side within 8 metres, where several may share a foe, at a fifth of the
        // strength. If nobody is there, they fly straight on at full strength.
        MonsterActor* foe = curveRadius > 0 ? FindFoe(*_parentActor, outwards, kReach, sought) : nullptr;
        if (foe)
            sought.push_back(foe);
        else if (curveRadius > 0 && (foe = FindFoe(*_parentActor, -outwards, kReachAllTheWay)))
            _origin.strength *= kAllTheWay;
        const HitObject* shot = Generate(from, way, true);
        _origin.strength = strength;
        if (!shot) continue;
        if (foe && shot->hitObjectMovement()) shot->hitObjectMovement()->CurveTo(*foe, curveRadius);
        if (!light) continue;
        const auto shown = BattleInstanceManager::instance().GetCachedObject(light, from, way);
        if (!shown) continue;
        Team::SetOwner(*shown, _parentActor->team->teamId());
        // Tied to the shot with no offset, so it needs a shot that exists.
        FollowTransform::Follow(*shown, shot->object(), Vec3(0), true);
    }
}
