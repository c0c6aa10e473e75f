#pragma once
#include "engine/movement/base_character_controller.h"

class Actor;
class Collider;
class MonsterActor;

/// The player's hand on a character: the joystick moves it, a tap strikes towards the tapped point, a double tap may
/// fire the ultimate.
class LocalPlayerController final : public BaseCharacterController {
public:
    static void Describe(Fields& fields);

    /// What a tap finds.
    int groundMask = 1;
    bool dontMove = false;

    /// The battle looks for targets by itself. With `checkSleepingTarget`, not while its target sleeps.
    static bool IsAutoPlay(bool checkSleepingTarget);
    /// The point, or the farthest one towards it that the attack reaches; then the range is shown.
    Vec3 CheckAttackRange(const Vec3& targetPosition, const Collider* targetCollider);

    Vec3 CalcDesiredVelocity() override;
    void HandleInput() override;
    void Animate() override;

    void OnCreated() override;

private:
    bool IsInputLocked() const;
    const MonsterActor* BossBeside(bool orLargeFoe = false) const;
    bool LeadsIntoDanger(const Vec3& way) const;
    Vec3 RoundBoss(const Vec3& velocity) const;
    Vec3 StepBack() const;
    void AnimateMove();
    void OnTab(const Vec2& tabPosition);
    void Strike(const Vec3& target, const Collider* collider);
    bool IsWithin(float range, const Vec3& target, const Collider* collider) const;
    float attackRange() const;
    void StartWalk(const Vec3& target);
    Collider* FindPlace(const Vec2& tabPosition);
    void WalkToPost();
    bool IsWalkingToPost() const;
    Vec3 NextStepToPost();
    bool ReachesPost() const;
    bool SeesPost() const;
    bool FindTabTarget(const Vec2& tabPosition, Vec3& position, const Collider*& collider);
    void FollowTabAttack();

    Ref<Actor> _actor;
    bool _waitAttackState = false;
    bool _standbyClearCustomTarget = false;
    double _walkToPostUntil = 0;       // the post or a place was tapped from too far away
    Ref<Collider> _place;              // instead of the post
    bool _meansThing = false;          // that stands there, not the ground around it
    std::vector<Vec3> _cornersToPost;  // those still ahead; the last one is the post
};
