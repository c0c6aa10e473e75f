/*
 * Holds the reach and falloff that deformers read, and tweens the reach to a new value and back. A
 * later tween replaces the running one.
 */
#include "game/looks/effectors/effector_val.h"

#include "engine/core/tween.h"

void EffectorVal::Describe(Fields& fields) {
    fields.Add<&EffectorVal::EffectorDistance, &EffectorVal::EffectorRecoverySpeed, &EffectorVal::Inverted,
               &EffectorVal::FallOffCurve>();
}

void EffectorVal::TweenDistance(float targetDistance, float duration) {
    _prevDistance = EffectorDistance;
    _lastDuration = duration;
    Change(targetDistance);
}

void EffectorVal::ResetTweenDistance() {
    // Until TweenDistance has run with a duration above zero there is no way back to take.
    if (_lastDuration > 0) Change(_prevDistance);
}

void EffectorVal::Change(float targetDistance) {
    Tween::KillAllOf(Ref<Object>(this));
    Tween::To<float>(Ref<Object>(this), EffectorDistance, targetDistance, _lastDuration, [this](float distance) {
        EffectorDistance = distance;
    }).SetEase(eEase::Linear);
}
