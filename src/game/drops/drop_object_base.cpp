/*
 * Carries the motions that the pieces on the ground share: a jump, a spin and an accelerating
 * flight. Derived types call these helpers from their own updates and keep the flight speed
 * themselves, handing it to Pull by reference each frame.
 */
#include "game/drops/drop_object_base.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"

void DropObjectBase::Describe(Fields& fields) {
    using D = DropObjectBase;
    fields.Add<&D::getRange, &D::jumpTransform, &D::rotateTransform, &D::jumpPower, &D::jumpStartY, &D::jumpEndY,
               &D::jumpDuration, &D::secondJumpPower, &D::secondJumpDuration, &D::rotationY, &D::pullStartDelay,
               &D::pullStartSpeed, &D::pullAcceleration>();
    fields.AddOptional<&D::trailTransform, &D::nameCanvasRectTransform>();
}

void DropObjectBase::SetShown(const Ref<SceneObject>& part, bool shown) {
    // The trail and the name canvas are optional fields, so a missing part is passed over.
    if (part) part->SetActive(shown);
}

void DropObjectBase::Jump(float power, float duration) {
    // Two jumps at once would both move the same transform, so the running one ends first.
    Tween::KillAllOf(jumpTransform);
    Tween::JumpLocal(jumpTransform, {0, jumpEndY, 0}, power, duration).SetEase(eEase::Linear);
}

Vec3 DropObjectBase::DrawTumble() {
    const auto draw = [](Random& random) { return random.Range(360, 720) * (random.Value() > 0.5f ? 1.f : -1.f); };
    const float x = draw(Random::global());
    return {x, 0, draw(Random::global())};
}

void DropObjectBase::Spin() {
    rotateTransform->transform.TurnLocal(kUp, rotationY * Time::delta());
}

void DropObjectBase::Pull(const Vec3& way, float& speed) {
    speed += pullAcceleration * Time::delta();
    // The step is clamped to the remaining way, so a fast piece stops at its goal instead of
    // overshooting.
    transform().SetPosition(transform().position() + ClampLength(way, speed * Time::delta()));
}
