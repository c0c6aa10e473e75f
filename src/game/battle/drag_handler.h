#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/ui/events/pointer_event.h"

/// Tells how far a finger has moved, at each step of its drag.
class DragHandler final : public Component, public DragTarget {
public:
    std::function<void(const Vec2& delta)> onDrag;

    void OnDrag(const PointerEvent& event) override {
        if (onDrag) onDrag(event.delta);
    }
};

/// Tells how fast a finger was when its drag ended.
class EndDragHandler final : public Component, public DragTarget {
public:
    std::function<void(const Vec2& delta)> onEndDrag;

    void OnEndDrag(const PointerEvent& event) override {
        if (onEndDrag) onEndDrag(event.delta);
    }
};
