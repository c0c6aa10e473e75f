#pragma once
#include "engine/core/math.h"

/// What a finger does to a part of the interface. Places are pixels of the screen, y upwards.
struct PointerEvent {
    /// The finger; the mouse is 0.
    int id = 0;
    Vec2 position{0};
    Vec2 pressPosition{0};
    /// Since the last event of this finger.
    Vec2 delta{0};
    /// It has moved further than the drag threshold, and somebody takes the drag.
    bool dragging = false;
};

/// A component that hears when its object, or something below it, is pressed.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;

    virtual void OnPointerDown(const PointerEvent&) {}
    /// Comes to whom has got the press, wherever the finger is now.
    virtual void OnPointerUp(const PointerEvent&) {}
    /// Pressed and released here, without a drag of somebody else in between.
    virtual void OnPointerClick(const PointerEvent&) {}
    /// The finger that pressed here leaves it, and comes back.
    virtual void OnPointerExit(const PointerEvent&) {}
    virtual void OnPointerEnter(const PointerEvent&) {}
};

/// A component that takes drags which begin on its object or below it.
class DragTarget {
public:
    virtual ~DragTarget() = default;

    /// A finger comes down on it. True: that was to stop its motion, and nothing else is pressed.
    virtual bool OnTouch() { return false; }
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    /// The mouse wheel over it: steps away from the hand.
    virtual void OnWheel(float /*steps*/) {}
};
