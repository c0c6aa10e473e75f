/*
 * Moves the scale in two ways: OnUpdate eases towards the pressed size while a finger is on the
 * button, and a click runs a tween to a peak and back to the size recorded at creation. Sliding
 * off restores that size, and sliding back in resumes the shrinking as long as the press lasts.
 * Both ways use unscaled time, so they go on while the game is paused.
 */
#include "game/basics/widgets/button_scale.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/widgets/toggle.h"
#include "game/basics/screens/drag_threshold_controller.h"

namespace {

constexpr float _lerpSpeed = 10;

}  // namespace

void ButtonScale::Describe(Fields& fields) {
    using B = ButtonScale;
    fields.Add<&B::downScale, &B::clickScale, &B::clickAnimationDuration, &B::adjustRectTransform>();
    fields.Optional()("onCompleteAnimation", &B::onCompleteAnimation);
    fields.Add<&B::lockCanvasInputInAnimation>();
}

void ButtonScale::OnCreated() {
    _button = Get<Button>();
    _defaultLocalScale = transform().localScale();
    if (adjustRectTransform) _adjustScale = adjustRectTransform->transform.localScale();
    const auto click = Bind([this] { OnClick(); });
    if (auto* toggle = Get<Toggle>())
        toggle->turnedOn.Add(click);
    else
        _button->click.Add(click);
}

void ButtonScale::ShowScale(const Vec3& scale) {
    transform().SetLocalScale(scale);
    // Cancels the change for the part inside: with a default of 1 and a scale of 0.9 it gets 1 /
    // 0.9, about 1.11, and 0.9 * 1.11 is 1 again.
    if (adjustRectTransform) adjustRectTransform->transform.SetLocalScale(_adjustScale * _defaultLocalScale / scale);
}

void ButtonScale::OnUpdate() {
    if (!_pressed || _left) return;
    // Covers a share of the remaining way, about 10 / 60 or a sixth in a frame at 60 frames a
    // second.
    ShowScale(Lerp(transform().localScale(), _defaultLocalScale * downScale, Time::unscaledDelta() * _lerpSpeed));
}

void ButtonScale::OnPointerDown(const PointerEvent&) {
    if (!_button->reacts()) return;
    // A jump still under way would set the scale against OnUpdate.
    Tween::CompleteAllOf(this);
    _pressed = true;
    _left = false;
}

void ButtonScale::OnPointerUp(const PointerEvent& event) {
    _pressed = false;
    // Without a drag the size is left alone, since the jump in OnClick starts from the current
    // scale.
    if (event.dragging) ShowScale(_defaultLocalScale);
}

void ButtonScale::OnPointerExit(const PointerEvent&) {
    if (!_pressed) return;
    _left = true;
    ShowScale(_defaultLocalScale);
}

void ButtonScale::OnPointerEnter(const PointerEvent&) {
    _left = false;
}

void ButtonScale::OnClick() {
    if (lockCanvasInputInAnimation) DragThresholdController::instance().EnableEventSystem(false);
    const Vec3 from = transform().localScale(), peak = _defaultLocalScale * clickScale;
    // Each half has its own easing, so the tween itself is linear. At t = 0.25 the ease gets 0.5
    // and returns 0.75: three quarters of the way to the peak.
    const auto jump = [=, this](float t) {
        ShowScale(t < 0.5f ? Lerp(from, peak, Ease(eEase::OutQuad, 2 * t))
                           : Lerp(peak, _defaultLocalScale, Ease(eEase::OutQuad, 2 * t - 1)));
    };
    Tween::Run(this, clickAnimationDuration, jump).SetEase(eEase::Linear).Unscaled().OnDone([this] { EndClick(); });
}

void ButtonScale::EndClick() {
    // Input comes back before the handlers run, so one that switches it off again has the last
    // word.
    if (lockCanvasInputInAnimation) DragThresholdController::instance().EnableEventSystem(true);
    onCompleteAnimation();
}

void ButtonScale::OnDisabled() {
    if (std::exchange(_pressed, false)) ShowScale(_defaultLocalScale);  // its screen has closed under the finger
}
