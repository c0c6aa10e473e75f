#include "game/attacks/patterns/side_fan_generators.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kOutside = 1.2f;  // of the attacker's radius
constexpr float kHeight = 1;

}  // namespace

void SideFanGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&SideFanGenerator::betweenAngle>();
    fields.AddOptional<&SideFanGenerator::light>();
}

void SideFanGenerator::FireFan(float side) {
    const float radius = ColliderUtil::GetRadius(_parentActor->GetCollider());
    const Vec3 beside = AngleAxis(side, kUp) * kForward * (radius * kOutside) + kUp * kHeight;
    const Vec3 from = _parentActor->transform().TransformPoint(beside);
    for (int i = 0; i < _initializedCreateCount; ++i) {
        const Quat way = Turned(FanAngle(i, _initializedCreateCount, yaw() + side, betweenAngle), true);
        const HitObject* shot = Generate(from, way, true);
        if (!shot || !light) continue;
        if (const auto shown = BattleInstanceManager::instance().GetCachedObject(light, from, way))
            FollowTransform::Follow(*shown, shot->object(), Vec3(0), true);
    }
}
