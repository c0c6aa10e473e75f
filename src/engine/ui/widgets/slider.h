#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/ref.h"
#include "engine/ui/events/pointer_event.h"

class Fields;
class Rect;

/// A value between two ends: a gauge, or with a handle something to set. Its fill reaches from the left as far as the
/// value says, and does so as soon as the value is set.
class Slider final : public Component, public PointerHandler, public DragTarget {
public:
    static void Describe(Fields& fields);

    float min = 0;
    float max = 1;
    /// Only whole numbers.
    bool whole = false;
    bool interactable = true;
    Ref<Rect> fill, handle;
    /// Only when the value differs from what it was, however it was set.
    Event<float> changed;

    float value() const { return _value; }
    void SetValue(float value);
    /// 0 to 1.
    float ratio() const;

    void OnCreated() override;
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

private:
    void Follow(const PointerEvent& event);
    void Show();

    float _value = 0;
};
