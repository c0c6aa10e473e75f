#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Animator;
class Body;

/// Walks a character over the ground. Derived classes say where to: each frame `HandleInput`, the turn towards the
/// move direction and `Animate` run in this order, and each step the body gets what `CalcDesiredVelocity` answers.
class BaseCharacterController : public Component {
public:
    static void Describe(Fields& fields);

    float angularSpeed = 720;  // degrees a second

    /// Never longer than 1.
    const Vec3& moveDirection() const { return _moveDirection; }
    void SetMoveDirection(const Vec3& direction) { _moveDirection = ClampLength(direction, 1); }
    float speed() const { return _speed; }
    virtual void SetSpeed(float speed) { _speed = speed; }
    /// On the same object or below it.
    Animator* animator();

    /// The turn of one frame towards a direction; no direction turns nothing.
    void RotateTowards(const Vec3& direction, bool onlyYaw = true);

    virtual Vec3 CalcDesiredVelocity();
    virtual void Animate() {}
    virtual void UpdateRotation() { RotateTowards(_moveDirection); }
    virtual void HandleInput() {}

    void OnPhysicsStep() override;
    void OnUpdate() override;

private:
    float _speed = 5;
    Vec3 _moveDirection{0};
    Ref<Animator> _animator;
    Ref<Body> _body;
};
