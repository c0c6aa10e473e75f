/*
 * Crossfades the animator to the pressed or the released state, but only during a press, so a
 * pointer that merely passes over changes nothing.
 */
#include "game/looks/utility/custom_button_animator.h"

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"

void CustomButtonAnimator::Describe(Fields& fields) {
    fields.Add<&CustomButtonAnimator::pressedStateName, &CustomButtonAnimator::pressed2NormalStateName>();
}

void CustomButtonAnimator::OnCreated() {
    _buttonAnimator = Get<Animator>();
}

void CustomButtonAnimator::Show(bool pressed) {
    const std::string& state = pressed ? pressedStateName : pressed2NormalStateName;
    if (_pressed) _buttonAnimator->CrossFade(Animator::Hash(state), 0.05f);
}

void CustomButtonAnimator::OnPointerDown(const PointerEvent&) {
    _pressed = true;
    Show(true);
}

void CustomButtonAnimator::OnPointerUp(const PointerEvent&) {
    // Comes before the flag is cleared, because Show does nothing without it.
    Show(false);
    _pressed = false;
}
