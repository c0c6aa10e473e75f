/*
 * Moves a button between its usual place and a hidden one. OnInput restarts a countdown, OnUpdate
 * hides the button when that runs out and eases it towards whichever place holds, and Press brings
 * it back.
 */
#include "game/showcase/sliding_back_button.h"

#include "engine/core/game_time.h"
#include "engine/ui/layout/rect.h"

namespace {

constexpr float kSlideSpeed = 5;

}  // namespace

void SlidingBackButton::Describe(Fields& fields) {
    using S = SlidingBackButton;
    fields.Add<&S::backButtonRectTransform, &S::backButtonHideRectTransform, &S::noInputTime>();
}

void SlidingBackButton::OnCreated() {
    _defaultBackButtonPosition = backButtonRectTransform->anchoredPosition();
}

void SlidingBackButton::OnEnabled() {
    OnInput();
    backButtonRectTransform->SetAnchoredPosition(_defaultBackButtonPosition);
}

void SlidingBackButton::OnInput() {
    _buttonHideState = false;
    _noInputRemainTime = noInputTime;
}

bool SlidingBackButton::Press() {
    // The old state decides the answer while the new one is always shown: a press on a hidden
    // button gives false, the next one true.
    return !std::exchange(_buttonHideState, false);
}

void SlidingBackButton::OnUpdate() {
    // The first test lets this happen once for each countdown; a noInputTime of 0 never hides the
    // button.
    if (_noInputRemainTime > 0 && (_noInputRemainTime -= Time::delta()) <= 0) _buttonHideState = true;
    const Vec2 target = _buttonHideState ? backButtonHideRectTransform->anchoredPosition() : _defaultBackButtonPosition;
    // A share of the way that is left: a frame of 0.02 s covers a tenth of it, so the button slows
    // down as it arrives.
    backButtonRectTransform->SetAnchoredPosition(
        Lerp(backButtonRectTransform->anchoredPosition(), target, Time::delta() * kSlideSpeed));
}
