/*
 * Turns objects by touch, by time or by chance. The two finger components work from the change in
 * touch position since the frame before; the first frame of a touch only records it, so nothing
 * jumps. Rotation turns by a share of its speed in each frame, RandomRotate once on each enabling.
 */
#include "game/looks/utility/turning.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"

namespace {

constexpr float kFlick = 8;  // pixels in the last frame

}  // namespace

// ---- With the finger

void ObjectRotation::Describe(Fields& fields) {
    fields.AddOptional<&ObjectRotation::target>();
    fields.Add<&ObjectRotation::limit>();
}

void ObjectRotation::Turn(const Vec2& degrees) {
    Transform& turned = target ? target->transform : transform();
    // Multiplied from the left, so the turn is about the outer axes, however the model already
    // lies.
    turned.SetRotation(Euler(-degrees.y, degrees.x, 0) * turned.rotation());
}

void ObjectRotation::OnUpdate() {
    const Touch* finger = Input::Finger();
    if (finger && !_down) {
        _down = true;
        _delta = Vec2(0);
        _prev = finger->position;
    } else if (finger) {
        _delta = _prev - finger->position;
        _prev = finger->position;
        Turn(_delta);
    } else if (std::exchange(_down, false)) {
        const float length = glm::length(_delta);
        if (length > kFlick) {
            // With the default limit, 9 pixels give min(81, 10) = 10.
            _delta = Normalize(_delta) * std::min(length * length, limit);
            _inertia = 1;
        }
    } else if (_inertia > 0) {
        // The factor goes from 1 to 0.1 and then to 0.01, which is below the bound. So a flick
        // turns the model in one further frame, by a tenth of _delta: 1 degree for a _delta of 10.
        _inertia *= 0.1f;
        if (_inertia > 0.05f)
            Turn(_delta * _inertia);
        else
            _inertia = 0;
    }
}

void UIObjRotation::Describe(Fields& fields) {
    fields.AddOptional<&UIObjRotation::RotationY, &UIObjRotation::RotationX>();
    fields.Add<&UIObjRotation::rotSpeed, &UIObjRotation::CanRotationSoldier>();
}

void UIObjRotation::OnUpdate() {
    const Touch* finger = Input::Finger();
    if (!finger) {
        _regMousePos = Vec2(0);
        return;
    }
    // Zero stands for no earlier position.
    const Vec2 direction = _regMousePos == Vec2(0) ? Vec2(0) : finger->position - _regMousePos;
    _regMousePos = finger->position;
    // Comes after the position is stored, so there is no jump when turning is allowed in the
    // middle of a touch.
    if (!CanRotationSoldier) return;
    if (RotationX) RotationX->transform.TurnLocal(kUp, -rotSpeed * direction.x);
    if (RotationY) RotationY->transform.TurnLocal(kRight, -rotSpeed * direction.y);
}

// ---- By itself

void Rotation::Describe(Fields& fields) {
    fields.Add<&Rotation::speed, &Rotation::y>();
}

void Rotation::OnUpdate() {
    transform().TurnLocal(y ? kUp : kForward, speed * Time::delta());
}

void RandomRotate::Describe(Fields& fields) {
    fields.Add<&RandomRotate::applyX, &RandomRotate::applyY, &RandomRotate::applyZ>();
}

void RandomRotate::OnEnabled() {
    const auto draw = [](bool apply) { return apply ? Random::looks().Range(0, 360) : 0; };
    const Vec3 angles(draw(applyX), draw(applyY), draw(applyZ));
    // Goes on top of the present rotation, so repeated enabling adds up.
    transform().SetLocalRotation(transform().localRotation() * Euler(angles));
}
