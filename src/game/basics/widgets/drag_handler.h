#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/events/pointer_event.h"

/// Passes a finger that comes down here, and each step of its drag, on to handlers that take a `const PointerEvent&`.
class DragHandler final : public Component, public PointerHandler, public DragTarget {
public:
    static void Describe(Fields& fields) { fields("down", &DragHandler::onDown)("drag", &DragHandler::onDrag); }

    Event<PointerEvent> onDown, onDrag;

    void OnPointerDown(const PointerEvent& event) override { onDown(event); }
    void OnDrag(const PointerEvent& event) override { onDrag(event); }
};

/// The same for the end of a drag.
class EndDragHandler final : public Component, public DragTarget {
public:
    static void Describe(Fields& fields) { fields("endDrag", &EndDragHandler::onEndDrag); }

    Event<PointerEvent> onEndDrag;

    void OnEndDrag(const PointerEvent& event) override { onEndDrag(event); }
};
