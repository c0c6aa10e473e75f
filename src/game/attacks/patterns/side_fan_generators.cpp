#include "game/attacks/patterns/side_fan_generators.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kOutside = 1.2f;  // of the attacker's radius
constexpr float kHeight = 1;

/// The nearest on that side whom no other shot seeks. Whoever stands before the attacker is struck anyway.
MonsterActor* FindNextFoe(const Actor& attacker, const Vec3& side, const std::vector<const MonsterActor*>& sought) {
    constexpr float kReach = 4, kHalfSide = 90;
    const Vec3 place = attacker.transform().position();
    return attacker.targetingProcessor->FindNearestFoe(place, kReach, [&](const MonsterActor& foe) {
        const Vec3 way = Normalize(Flat(foe.transform().position() - place));
        return glm::dot(way, side) > std::cos(glm::radians(kHalfSide)) && std::ranges::count(sought, &foe) == 0;
    });
}

}  // namespace

void SideFanGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&SideFanGenerator::betweenAngle, &SideFanGenerator::curveRadius>();
    fields.AddOptional<&SideFanGenerator::light>();
}

void SideFanGenerator::FireFan(float side) {
    const float radius = ColliderUtil::GetRadius(_parentActor->GetCollider());
    const Vec3 beside = AngleAxis(side, kUp) * kForward * (radius * kOutside) + kUp * kHeight;
    const Vec3 from = _parentActor->transform().TransformPoint(beside);
    std::vector<const MonsterActor*> sought;
    for (int i = 0; i < _initializedCreateCount; ++i) {
        const Quat way = Turned(FanAngle(i, _initializedCreateCount, yaw() + side, betweenAngle), true);
        const HitObject* shot = Generate(from, way, true);
        if (!shot) continue;
        if (curveRadius > 0 && shot->hitObjectMovement())
            if (MonsterActor* foe = FindNextFoe(*_parentActor, AngleAxis(yaw() + side, kUp) * kForward, sought)) {
                sought.push_back(foe);
                shot->hitObjectMovement()->CurveTo(*foe, curveRadius);
            }
        if (!light) continue;
        if (const auto shown = BattleInstanceManager::instance().GetCachedObject(light, from, way))
            FollowTransform::Follow(*shown, shot->object(), Vec3(0), true);
    }
}
