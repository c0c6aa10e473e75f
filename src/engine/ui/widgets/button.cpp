#include "engine/ui/widgets/button.h"

#include "engine/core/fields.h"
#include "engine/ui/canvas/canvas_group.h"

void Button::Describe(Fields& fields) {
    fields("interactable", &Button::interactable)("click", &Button::click)("Click", &Button::Click);
}

bool Button::reacts() const {
    return interactable && activeAndEnabled() && CanvasGroup::LetsInput(object());
}

void Button::Click() {
    if (reacts()) DoClick();
}

void Button::OnPointerDown(const PointerEvent&) {
    _pressed = reacts();
}

void Button::OnPointerUp(const PointerEvent&) {
    _pressed = false;
}

void Button::OnPointerEnter(const PointerEvent&) {
    _pressed = reacts();
}

void Button::OnPointerExit(const PointerEvent&) {
    _pressed = false;
}

void Button::OnPointerClick(const PointerEvent&) {
    Click();
}
