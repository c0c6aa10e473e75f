/*
 * Follows one finger from press to release and turns its click into `DoClick`, provided the button
 * reacts at that moment.
 */
#include "engine/ui/widgets/button.h"

#include "engine/core/fields.h"
#include "engine/ui/canvas/canvas_group.h"

void Button::Describe(Fields& fields) {
    fields.Add<&Button::interactable, &Button::click, &Button::Click>();
}

bool Button::reacts() const {
    return interactable && activeAndEnabled() && CanvasGroup::LetsInput(object());
}

void Button::Click() {
    if (reacts()) DoClick();
}

void Button::OnPointerDown(const PointerEvent& event) {
    // Without this, a second finger would take over `_finger` and the first could no longer
    // release.
    if (_held) return;
    _held = true;
    _finger = event.id;
    _pressed = reacts();
}

void Button::OnPointerUp(const PointerEvent& event) {
    // `_finger` keeps its id, so a click reported after the release still matches.
    if (event.id == _finger) _held = _pressed = false;
}

void Button::OnPointerEnter(const PointerEvent& event) {
    if (event.id == _finger) _pressed = reacts();
}

void Button::OnPointerExit(const PointerEvent& event) {
    if (event.id == _finger) _pressed = false;
}

void Button::OnPointerClick(const PointerEvent& event) {
    if (event.id == _finger) Click();
}
