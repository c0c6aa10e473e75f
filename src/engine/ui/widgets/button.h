#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/ui/events/pointer_event.h"

class Fields;

/// Does something when it is clicked. What it looks like are the graphics on and below it; one of them takes the
/// touches. It belongs to the first finger on it: a second one neither presses nor clicks.
class Button : public Component, public PointerHandler {
public:
    static void Describe(Fields& fields);

    bool interactable = true;
    Event<> click;

    /// Interactable, and so is every group above it.
    bool reacts() const;
    /// A finger is on it.
    bool pressed() const { return _pressed; }
    /// As if it was clicked; does nothing when it would not react.
    void Click();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDisabled() override { _held = _pressed = false; }

protected:
    virtual void DoClick() { click(); }

private:
    int _finger = 0;
    bool _held = false;
    bool _pressed = false;  // held, and the finger has not left it
};
