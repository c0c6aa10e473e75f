/*
 * Turns pointer events into animator states; entering and leaving count only between a press and
 * its release.
 */
#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/events/pointer_event.h"

class Animator;

/// Shows a press by states of the animator on the same object.
class CustomButtonAnimator final : public Component, public PointerHandler {
public:
    static void Describe(Fields& fields);

    // Both names are hashed to find the state, so they must match the animator's states exactly.
    std::string pressedStateName = "Pressed";
    std::string pressed2NormalStateName = "Pressed to Normal";

    void OnCreated() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent&) override { Show(false); }
    void OnPointerEnter(const PointerEvent&) override { Show(true); }

private:
    void Show(bool pressed);

    Ref<Animator> _buttonAnimator;
    // True from OnPointerDown to OnPointerUp, also while the pointer is outside.
    bool _pressed = false;
};
