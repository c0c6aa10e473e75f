#pragma once
#include <functional>

#include "engine/ui/events/pointer_event.h"

/// Makes gestures out of what one finger does. A double tap is also a tap on each of its two releases.
class InputProcessor {
public:
    static constexpr float kDoubleTabInterval = 0.25f;
    static constexpr float kHoldTime = 0.5f;

    std::function<void(const Vec2& position)> tabAction;
    std::function<void()> doubleTabAction;
    std::function<void()> holdAction;
    /// Each frame of a drag, with the way from where the finger went down.
    std::function<void(const Vec2& offset)> draggingAction;
    std::function<void()> endDragAction;
    std::function<void()> swipeAction;
    std::function<void()> pressAction;
    std::function<void()> releaseAction;

    bool enabled() const { return _enabled; }
    /// Off it is deaf, and forgets a finger that is down.
    void SetEnabled(bool enabled);

    void OnPointerDown(const PointerEvent& event);
    void OnPointerUp(const PointerEvent& event);
    void OnBeginDrag(const PointerEvent& event);
    void OnDrag(const PointerEvent& event);
    void OnEndDrag(const PointerEvent& event);
    /// Once a frame, by whoever owns it.
    void Update();

private:
    void Forget();

    bool _enabled = true;
    bool _pressed = false;
    double _pressedTime = 0;
    Vec2 _pressPosition{0};
    Vec2 _position{0};
    bool _beginDrag = false;
    bool _beginHold = false;
    double _lastTabTime = -1;  // there was none yet
};
