#pragma once
#include <array>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class AffectorProcessor;
class BaseCharacterController;
class Collider;
class TargetingProcessor;

/// Fights for the player: keeps the best target, marks it and strikes whenever it can. It never moves the character and
/// never uses the ultimate.
class PlayerAI final : public Component {
public:
    static constexpr float FindTargetRange = 50;
    static constexpr float TargetFindDelay = 0.1f;
    static constexpr float TargetChangeThreshold = 2;
    static constexpr const char* NormalAttackName = "Attack";

    Ref<Collider> targetCollider;
    /// From affectors.
    float addAttackRange = 0;

    /// 0: no limit.
    float currentAttackRange() const { return _actorTableAttackRange + addAttackRange; }
    /// The mark under the target is the one of sleeping monsters.
    bool IsSleepingTarget() const;
    /// `diff` becomes the way to the target on the ground.
    bool IsTargetColliderInAttackRange(Vec3& diff, bool onlyCheckDistance);
    bool IsInAttackRange(const Vec3& diff) const;
    /// Whether there is a hostile shot that a swing would reach; `diff` becomes the way to it.
    bool CheckAttackableHitObject(Vec3& diff);
    /// Shots find a way from one point to the other.
    bool CheckNavMeshReachable(const Vec3& source, const Vec3& target);

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void UpdateTargeting();
    static bool IsLeftAsleep(const AffectorProcessor& target);
    void UpdateTargetingObject();
    void AskToWalkCloser(bool isWithinReach);
    void UpdateAttack();
    void UpdateAttackRange();
    void DropLostTarget();
    bool IsReadyToAttack() const;

    Ref<Actor> _actor;
    Ref<TargetingProcessor> _targetingProcessor;
    Ref<BaseCharacterController> _baseCharacterController;
    float _targetColliderRadius = 0;
    float _currentFindDelay = 0;
    Ref<SceneObject> _cachedTargetingObjectTransform;
    bool _lastUseSleepObject = false;
    float _waitsInVain = 0;  // below 0: he has been told
    float _actorTableAttackRange = 0;
    float _actorTableAttackHitObjectRange = 0;
    std::array<Collider*, 50> _colliderList{};
    std::vector<Vec3> _navMeshPath;
    Vec3 _lastSourcePosition{0, -1, 0};
    Vec3 _lastTargetPosition{0, -1, 0};
    bool _lastNavMeshResult = true;
};
