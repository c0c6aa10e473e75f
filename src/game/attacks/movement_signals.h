#pragma once
#include "game/battle/hitobject/mecanim_event_base.h"

class LocalPlayerController;
class PathFinderController;

/// Carries the actor towards its target during a span, as in a lunge.
class MeMoveToTarget final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    float distanceOffset = 0;            // stops so far before the target; without useTransform it goes so much farther
    Vec2 randomPositionRadiusRange{0};   // scatter of the goal, in x and z
    float maxDistance = 0;               // 0: no limit
    bool useTransform = false;           // moves the transform; else pushes the body
    bool transformMoveUseDelta = false;  // at an even speed, wherever others move it meanwhile
    bool updateTargetPosition = false;   // follows the target
    bool useRegisterdCustomTargetPosition = false;
    bool checkNavPosition = false;
    bool useWorldPosition = false;  // goes there in place of its target
    Vec3 worldPosition{0};

    bool RangeSignal() const override { return true; }
    std::optional<bool> Reaches(float /*distance*/) const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

private:
    /// `diff`: from the actor to where it aims, over the ground.
    Vec3 GetTargetPosition(Vec3& diff) const;
    Vec3 GetGoal() const;

    Ref<Actor> _actor;
    Vec3 _startPosition{0};
    Vec3 _targetPosition{0};
    Vec3 _speed{0};
    float _durationTime = 0;
    float _t = 0;
};

/// Moves the actor by curves over a span: forwards and sideways through the world, up and down its model alone.
class MeMovePositionCurve final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    bool useLocalPositionX = false;
    Curve curveX;
    bool useLocalPositionY = false;
    Curve curveY;
    bool useLocalPositionZ = false;
    Curve curveZ;

    bool RangeSignal() const override { return true; }
    std::optional<bool> Reaches(float /*distance*/) const override {
        return useLocalPositionZ ? std::optional(true) : std::nullopt;
    }
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateExit(Animator& animator, const AnimatorStateInfo& info) override;

private:
    static void SetHeight(Animator& animator, float height);

    Ref<Actor> _actor;
    bool _cachedBastPositionY = false;
    float _basePositionY = 0;
};

/// Holds the actor where it is.
class MeDontMove final : public MecanimEventBase {
public:
    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    bool EndsWithState() const override { return true; }

private:
    void SetDontMove(bool dontMove);

    Ref<LocalPlayerController> _localPlayerController;
    Ref<PathFinderController> _pathFinderController;
};

/// Nothing can touch the actor.
class MeDisableActorCollider final : public MecanimEventBase {
public:
    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    bool EndsWithState() const override { return true; }
};
