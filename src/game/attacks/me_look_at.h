#pragma once
#include "game/battle/hitobject/mecanim_event_base.h"

class MonsterActor;

/// Turns the actor, or one part of its model, towards something during a span.
class MeLookAt final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    // What it looks at; a later one comes before an earlier one.
    bool lookAtTarget = false;
    bool lookAtRandom = false;  // a place that it could walk to
    bool lookAtWorldPosition = false;
    bool lookAtHighestMonster = false;  // with the most HP

    float leftRightRandomAngle = 0;  // how far it may miss its target, drawn once a span
    float lootAtTargetOffsetAngle = 0;
    float desireDistance = 5;
    float minimumDistance = 0;
    Vec3 worldPosition{0};
    float lerpPower = 60;  // from 60 on it turns at once
    std::string boneName;

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;

private:
    bool FindPoint(Vec3& point) const;
    Vec3 GetRandomPosition() const;

    Ref<Actor> _actor;
    float _randomAngle = 0;
    Vec3 _randomPosition{0};
    Ref<SceneObject> _boneTransform;
    Ref<MonsterActor> _highestMonsterActor;
};
