#include "game/attacks/patterns/side_fan_generators.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"

namespace {

constexpr float kOutside = 1.2f;  // of the attacker's radius
constexpr float kHeight = 1;

}  // namespace

void SideFanGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&SideFanGenerator::betweenAngle>();
}

void SideFanGenerator::FireFan(float side) {
    const float radius = ColliderUtil::GetRadius(_parentActor->GetCollider());
    const Vec3 beside = AngleAxis(side, kUp) * kForward * (radius * kOutside) + kUp * kHeight;
    const Vec3 from = _parentActor->transform().TransformPoint(beside);
    for (int i = 0; i < _initializedCreateCount; ++i)
        Generate(from, Turned(FanAngle(i, _initializedCreateCount, yaw() + side, betweenAngle), true), true);
}
