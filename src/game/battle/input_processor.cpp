/*
 * Turns pointer events into taps, holds, drags and swipes through optional callbacks.
 * OnPointerDown starts afresh, Update reports drags and holds while the finger is down, and
 * OnPointerUp decides what it was. OnPointerUp has to come before OnEndDrag, which clears the
 * drag; otherwise the release would count as a tap.
 */
#include "game/battle/input_processor.h"

#include "engine/core/game_time.h"

namespace {

constexpr float kSwipe = 2;  // pixels in the last movement of a drag

template <class Callback, class... Args>
void Tell(const Callback& callback, const Args&... args) {
    if (callback) callback(args...);
}

}  // namespace

void InputProcessor::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (!enabled) Forget();
}

void InputProcessor::Forget() {
    _pressed = _beginDrag = _beginHold = false;
}

void InputProcessor::OnPointerDown(const PointerEvent& event) {
    if (!_enabled) return;
    Forget();
    _pressed = true;
    _pressedTime = Time::now();
    _pressPosition = event.pressPosition;
    _position = event.position;
    Tell(pressAction);
}

void InputProcessor::OnBeginDrag(const PointerEvent&) {
    if (_enabled) _beginDrag = true;
}

void InputProcessor::OnDrag(const PointerEvent& event) {
    if (_enabled) _position = event.position;
}

void InputProcessor::Update() {
    if (!_enabled || !_pressed) return;
    if (_beginDrag) {
        Tell(draggingAction, _position - _pressPosition);
    } else if (!_beginHold && Time::now() - _pressedTime > kHoldTime) {
        _beginHold = true;
        Tell(holdAction);
    }
}

void InputProcessor::OnPointerUp(const PointerEvent& event) {
    if (!_enabled) return;
    Tell(releaseAction);
    if (_beginDrag) {
        Tell(endDragAction);
    } else if (!_beginHold) {
        Tell(tabAction, event.position);
        if (_lastTabTime >= 0 && Time::now() - _lastTabTime < kDoubleTabInterval) Tell(doubleTabAction);
        // Kept after a double tap too, so three quick taps make two double ones.
        _lastTabTime = Time::now();
    }
    Forget();
}

void InputProcessor::OnEndDrag(const PointerEvent& event) {
    if (!_enabled) return;
    _beginDrag = false;
    // Compares squares to spare the root: a last step of (1.5, 1.5) gives 4.5, at least 4, and is
    // a swipe.
    if (glm::dot(event.delta, event.delta) >= kSwipe * kSwipe) Tell(swipeAction);
}
