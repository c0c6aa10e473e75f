#pragma once
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "game/battle/hitobject/eased_change.h"
#include "game/battle/team.h"

class Actor;
class Body;
class Collider;
class HitObject;
class MonsterActor;
class TargetingProcessor;
struct MeHitObject;

/// Flies a hit object: gives its body the speed and direction that its description asks for, turns it towards targets,
/// off walls and on to the next one.
class HitObjectMovement final : public Component {
public:
    static constexpr float DefaultRicochetRange = 4;

    /// Where a lobbed shot comes down. Takes effect with the next `ComputeHowitzer`.
    Vec3 howitzerTargetPosition{0};

    void InitializeSignal(HitObject& hitObject, const MeHitObject& meHit, Actor& parentActor, Body& rigidbody,
                          int hitSignalIndexInAction);
    void ComputeHowitzer();
    void ChangeFollowTargetActor(const Ref<Actor>& targetActor) { _followTargetActor = targetActor; }
    /// What flies straight on comes round to that foe, on a curve of that radius, until it has struck somebody.
    void CurveTo(Actor& foe, float radius);
    void EndCurve();
    bool IsTargetActor(const Ref<Actor>& targetActor) const { return targetActor && _followTargetActor == targetActor; }
    /// Another speed for a while.
    void ChangeOverrideSpeed(float speed, float remainTime);

    /// What is thrown there and back does; a wall that it flies against turns it round.
    bool PassesWall(const Vec3& wallNormal);

    // ---- After a contact
    void Bounce(const Vec3& wallNormal);
    /// It is leaving that wall already: walls are built of pieces, and a joint touches with both.
    bool IsBouncedOff(const Vec3& wallNormal) const;
    /// Remembers whom it has struck; `initialize` begins a new chain.
    void AddRicochet(Collider& collider, bool initialize);
    Collider* GetLastRicochetCollider() const;
    bool IsAppliedRicochet() const { return !_listRicochet.empty(); }
    /// Looks for the next one to jump to.
    bool IsEnableRicochet(int teamId, Team::eTeamCheckFilter filter);
    /// Jumps there. `colliderEnabled`: whether the one that it leaves can still be touched.
    bool ApplyRicochet(bool& colliderEnabled);
    /// A wall or the edge of the ground between two places.
    static bool CheckWallAndGroundQuad(const Vec3& position, const Vec3& targetPosition);

    void OnPhysicsStep() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    // Start
    void Launch();
    void StartSpeed();
    void StartCurveChange();
    void LaunchFollowTarget();
    void LaunchTurn();
    void LaunchZigZag();
    void LaunchHowitzer();
    void LaunchThereAndBack();
    bool TakeFirstTarget();

    // Each frame and each step
    void UpdateSpeed(float seconds);
    void UpdateFollowTarget(float seconds);
    void UpdateTimerRicochet(float seconds);
    void StepFollowTarget();
    void StepZigZag();
    void StepThereAndBack();
    void TurnBack();
    void UpdateArrival();
    Vec3 AimOfFollowTarget() const;

    void FlyForward();
    void SetVelocity(const Vec3& velocity);
    void FaceVelocity();
    bool BounceToTarget(const Vec3& wallNormal);
    float RicochetRange() const;

    Ref<HitObject> _hitObject;
    std::shared_ptr<const MeHitObject> _signal;
    Ref<Actor> _parentActor;
    int _hitSignalIndexInAction = 0;
    Ref<Body> _rigidbody;
    Vec3 _createPosition{0};
    float _remainStartDelay = 0;

    float _speed = 0;
    EasedChange _speedChange;
    float _origSpeed = 0;  // to go back to after an override
    float _overrideSpeedRemainTime = 0;
    bool _needApplySpeed = false;
    Vec3 _velocity{0};  // what it last gave its body

    float _turnPower = 0;  // degrees a second
    Ref<Actor> _followTargetActor;
    Vec3 _followTargetPosition{0};
    float _currentCurve = 0;
    EasedChange _curveChange;
    float _remainCurveStartDelayTime = 0;
    bool _follows = false;
    float _zigZagRemainTime = 0;
    bool _zigZagLeftOrRight = false;

    float _reach = 0;
    float _secondsBack = -1;  // below 0: on its way out

    int _lastBounceFrame = -1;
    float _parentActorSphereCastRadiusForCheckWall = 0;
    float _overrideRicochetDistanceByAffector = 0;
    std::vector<Ref<Collider>> _listRicochet;
    Ref<Collider> _nextReservedRicochetTargetCollider;
    float _nextReservedRicochetRemainTime = 0;
};
