/*
 * Turns the move direction into motion: the velocity goes to the body in the physics step, the
 * turn goes to the transform in the frame. Derived classes replace single parts of this. Animator
 * and body are looked up when first needed, and again on later calls until they are found.
 */
#include "engine/movement/base_character_controller.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"

void BaseCharacterController::Describe(Fields& fields) {
    fields.Add<&BaseCharacterController::_speed, &BaseCharacterController::angularSpeed>();
}

Animator* BaseCharacterController::animator() {
    if (!_animator) _animator = object().GetInChildren<Animator>();
    return _animator.Get();
}

void BaseCharacterController::RotateTowards(const Vec3& direction, bool onlyYaw) {
    const Vec3 wanted = onlyYaw ? Flat(direction) : direction;
    // A direction straight up or down is zero once flattened, and there is no yaw to turn to.
    if (wanted == Vec3(0)) return;
    const Quat from = transform().rotation(), to = LookRotation(wanted);
    // A quaternion and its negative are the same rotation, hence the absolute value. The limit is
    // an angle of about 0.16 degrees.
    if (std::fabs(glm::dot(from, to)) > 0.999999f) return;  // faces there: whoever follows the transform may rest
    transform().SetRotation(Slerp(from, to, angularSpeed * kDegrees * Time::delta()));
}

Vec3 BaseCharacterController::CalcDesiredVelocity() {
    return _moveDirection * _speed;
}

void BaseCharacterController::OnPhysicsStep() {
    if (!_body) _body = Get<Body>();
    // Bodies of other kinds are not driven from here.
    if (!_body || _body->kind() != eBodyKind::Dynamic) return;
    Vec3 velocity = CalcDesiredVelocity();
    if (_body->useGravity()) velocity.y = _body->velocity().y;  // falling goes on
    _body->SetVelocity(velocity);
}

void BaseCharacterController::OnUpdate() {
    HandleInput();
    UpdateRotation();
    Animate();
}
