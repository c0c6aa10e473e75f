#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "engine/ui/events/pointer_event.h"

class SceneObject;
struct Touch;

/// Brings the fingers of each frame to the interface. A finger belongs to what it pressed until it is lifted. For one
/// finger the order is down, begin drag, drag, up, end drag. The second half of a double click does not click on
/// another page, which the first half has opened or uncovered. What comes up by itself is only clicked on purpose
/// (`ComesUnasked`).
class EventSystem {
public:
    static bool enabled() { return s_enabled; }
    /// Off: the interface is deaf. What is pressed at that moment is let go without a click.
    static void SetEnabled(bool enabled) { s_enabled = enabled; }

    /// A finger that moves less than this, in pixels, still clicks.
    static int dragThreshold() { return s_dragThreshold; }
    static void SetDragThreshold(int pixels) { s_dragThreshold = pixels; }

    /// Seconds within which a second click was begun before the player saw what the first one did.
    static constexpr float kDoubleClick = 0.3f;
    /// The next click is meant for what lies there, however soon it comes.
    static void ForgetClick() { s_lastClick.time = -1, s_isMeant = true; }

    /// The uppermost thing at a pixel that takes touches; null when there is none.
    static SceneObject* ObjectAt(const Vec2& pixel);

    /// Takes part in each frame from now on.
    static void Join();

private:
    struct Pointer {
        PointerEvent event;
        Ref<SceneObject> pressed, dragged;
        bool inside = false;
        bool isSecondHalf = false;  // of a double click on another page
        bool isUnasked = false;     // that came up by itself
        int movedIn = 0;            // frame
    };

    struct LastClick {
        Ref<SceneObject> page;
        Vec2 position;
        double time;  // below 0: none
    };

    static bool IsSecondHalf(const SceneObject* hit, const Vec2& position);
    static bool IsSwipe(const Pointer& pointer);
    static void CountRow();
    static void Dispatch();
    static void Press(const Touch& touch);
    static void Move(Pointer& pointer, const Vec2& position);
    static void Release(const Pointer& pointer, bool clicks);

    inline static bool s_enabled = true;
    inline static int s_dragThreshold = 10;
    inline static std::vector<Pointer> s_pointers;
    inline static LastClick s_lastClick{{}, Vec2(0), -1};
    inline static bool s_isMeant = false;  // the next press
    inline static double s_rowBegan = 0;   // of touches without a pause
    inline static double s_lastTouch = 0;
};
