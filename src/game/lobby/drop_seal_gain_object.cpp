#include "game/lobby/drop_seal_gain_object.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/lobby/daily_box_gauge_canvas.h"

namespace {

constexpr float kArrivalDistance = 0.2f;  // besides the range of its own

float RandomSpin() {
    const float speed = Random::global().Range(360.f, 720.f);
    return Random::global().Value() > 0.5f ? speed : -speed;
}

}  // namespace

void DropSealGainObject::Describe(Fields& fields) {
    using D = DropSealGainObject;
    fields("getRange", &D::getRange)("jumpTransform", &D::jumpTransform)("rotateTransform", &D::rotateTransform);
    fields("jumpPower", &D::jumpPower)("jumpStartY", &D::jumpStartY)("jumpEndY", &D::jumpEndY);
    fields("jumpDuration", &D::jumpDuration)("secondJumpPower", &D::secondJumpPower);
    fields("secondJumpDuration", &D::secondJumpDuration)("rotationY", &D::rotationY);
    fields("pullStartDelay", &D::pullStartDelay)("pullStartSpeed", &D::pullStartSpeed);
    fields("pullAcceleration", &D::pullAcceleration)("trailTransform", &D::trailTransform).Optional();
    fields("nameCanvasRectTransform", &D::nameCanvasRectTransform).Optional();
}

Routine DropSealGainObject::Fly(Ref<DropSealGainObject> self) {
    self->SetShown(self->trailTransform, false);
    self->SetShown(self->nameCanvasRectTransform, false);
    self->jumpTransform->transform.SetLocalPosition({0, self->jumpStartY, 0});
    const bool bounces = self->secondJumpPower != 0 && self->secondJumpDuration != 0;
    self->Jump(self->jumpPower, self->jumpDuration, bounces);
    co_await Seconds(self->jumpDuration);
    if (bounces) {
        self->Jump(self->secondJumpPower, self->secondJumpDuration, false);
        co_await Seconds(self->secondJumpDuration);
    }
    self->SetShown(self->nameCanvasRectTransform, true);
    self->SetShown(self->trailTransform, true);
    co_await Seconds(self->pullStartDelay);
    self->SetShown(self->nameCanvasRectTransform, false);
    float speed = self->pullStartSpeed;
    while (DailyBoxGaugeCanvas::Exists() && !self->FlyToGauge(speed)) co_await NextFrame();
    if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().FillGauge();
    self->object().SetActive(false);
}

void DropSealGainObject::Jump(float power, float duration, bool spin) {
    Tween::JumpLocal(jumpTransform, {0, jumpEndY, 0}, power, duration).SetEase(eEase::Linear);
    const Vec3 turn = spin ? Vec3(RandomSpin(), 0, RandomSpin()) : Vec3(0, rotationY, 0);
    Tween::Run(rotateTransform, duration, [part = rotateTransform, turn, duration](float t) {
        part->transform.SetLocalRotation(t < 1 ? Euler(turn * (t * duration)) : kNoRotation);
    });
}

void DropSealGainObject::SetShown(const Ref<SceneObject>& part, bool shown) {
    if (part) part->SetActive(shown);
}

bool DropSealGainObject::FlyToGauge(float& speed) {
    const Vec3 goal = DailyBoxGaugeCanvas::instance().sealImageTransform->transform.position();
    speed += pullAcceleration * Time::delta();
    transform().SetPosition(transform().position() +
                            ClampLength(Flat(goal - transform().position()), speed * Time::delta()));
    rotateTransform->transform.TurnLocal(kUp, rotationY * Time::delta());
    const float range = getRange + kArrivalDistance;
    return SquaredLength(Flat(goal - transform().position())) < range * range;
}
