#pragma once
#include <array>

#include "engine/movement/base_character_controller.h"
#include "engine/physics/physics.h"

class ActionController;
class Actor;
class Collider;
class PlayerAI;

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
    void AnimateMove();
    void OnTab();
    bool FindTabTarget(Vec3& position, Ref<Collider>& collider);
    void FollowTabAttack();

    Ref<Actor> _actor;
    Ref<ActionController> _actionController;
    bool _waitAttackState = false;
    bool _standbyClearCustomTarget = false;
    std::array<RayHit, 20> _raycastHitList;
};
