/*
 * Plays the flight of one seal from its appearance until it reaches the gauge: a jump or two, a
 * moment with its name shown, then a pull towards the gauge frame by frame. On arrival it has the
 * gauge fill a cell and switches itself off; if the gauge is gone, it only switches itself off.
 */
#include "game/lobby/drop_seal_gain_object.h"

#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/lobby/daily_box_gauge_canvas.h"

namespace {

constexpr float kArrivalDistance = 0.2f;  // besides the range of its own

}  // namespace

Routine DropSealGainObject::Fly(Ref<DropSealGainObject> self) {
    // An object that is switched on again may still show these from its last flight.
    SetShown(self->trailTransform, false);
    SetShown(self->nameCanvasRectTransform, false);
    self->jumpTransform->transform.SetLocalPosition({0, self->jumpStartY, 0});
    const Vec3 slowTurn(0, self->rotationY, 0);
    self->JumpAndTurn(self->jumpPower, self->jumpDuration, self->HasSecondJump() ? DrawTumble() : slowTurn);
    co_await Seconds(self->jumpDuration);
    if (self->HasSecondJump()) {
        self->JumpAndTurn(self->secondJumpPower, self->secondJumpDuration, slowTurn);
        co_await Seconds(self->secondJumpDuration);
    }
    SetShown(self->nameCanvasRectTransform, true);
    SetShown(self->trailTransform, true);
    co_await Seconds(self->pullStartDelay);
    SetShown(self->nameCanvasRectTransform, false);
    // Lives here and is passed by reference, so that it carries over from one frame to the next.
    float speed = self->pullStartSpeed;
    while (DailyBoxGaugeCanvas::Exists() && !self->FlyToGauge(speed)) co_await NextFrame();
    if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().FillGauge();
    self->object().SetActive(false);
}

void DropSealGainObject::JumpAndTurn(float power, float duration, const Vec3& turn) {
    Jump(power, duration);
    Tween::Run(rotateTransform, duration, [part = rotateTransform, turn, duration](float t) {
        // `turn` is in degrees per second: 180 over half a second comes to 90. The last step sets
        // the part upright whatever the angle was.
        part->transform.SetLocalRotation(t < 1 ? Euler(turn * (t * duration)) : kNoRotation);
    });
}

bool DropSealGainObject::FlyToGauge(float& speed) {
    const auto way = [this] {
        return Flat(DailyBoxGaugeCanvas::instance().sealImageTransform->transform.position() - transform().position());
    };
    Pull(way(), speed);
    Spin();
    const float range = getRange + kArrivalDistance;
    // Measured anew after the pull, so an arrival counts in the same frame.
    return SquaredLength(way()) < range * range;
}
