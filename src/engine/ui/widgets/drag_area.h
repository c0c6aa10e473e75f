#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/ui/events/pointer_event.h"

class Fields;

/// Passes what a finger does here on to handlers that take a `const PointerEvent&`.
class DragArea final : public Component, public PointerHandler, public DragTarget {
public:
    static void Describe(Fields& fields);

    Event<PointerEvent> down, up, beginDrag, drag, endDrag;

    void OnPointerDown(const PointerEvent& event) override { down(event); }
    void OnPointerUp(const PointerEvent& event) override { up(event); }
    void OnBeginDrag(const PointerEvent& event) override { beginDrag(event); }
    void OnDrag(const PointerEvent& event) override { drag(event); }
    void OnEndDrag(const PointerEvent& event) override { endDrag(event); }
};
