/*
 * Turns the touches of each frame into handler calls. Dispatch takes them in order, and for a
 * finger already held it runs Move, then Release, before Press may start it anew. Press settles
 * which objects a finger belongs to, and Move and Release send their events only to these. Besides
 * the list of held fingers, the last click and the start of the present row of touches are kept
 * across frames; from them Press decides whether its finger may click at all.
 */
#include "engine/ui/events/event_system.h"

#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"
#include "engine/core/tick_lists.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/events/comes_unasked.h"

namespace {

template <class Handler>
SceneObject* FindTaker(SceneObject* from) {
    for (SceneObject* at = from; at; at = at->parent())
        if (at->Get<Handler>()) return at;
    return nullptr;
}

constexpr float kSamePlace = 4;  // drag thresholds

// All components of the object that listen; a handler may destroy or switch off whatever it likes.
template <class Handler, class Event>
void Send(const Ref<SceneObject>& target, void (Handler::*call)(Event), const std::remove_cvref_t<Event>& event) {
    // The target, its activity and the count are tested anew on each pass, so the loop ends once a
    // handler has destroyed or switched off the object. An iterator into the components could be
    // left dangling.
    for (std::size_t i = 0; target && target->activeInHierarchy() && i < target->components().size(); ++i) {
        Component* component = target->components()[i];
        auto* handler = dynamic_cast<Handler*>(component);
        if (handler && component->activeAndEnabled())
            CallGuarded(*component, "pointer event", [&] { (handler->*call)(event); });
    }
}

SceneObject* PageOf(const SceneObject& object) {
    const Canvas* canvas = object.GetInParents<Canvas>();
    return canvas ? &canvas->root().object() : nullptr;
}

bool IsWithin(const SceneObject* object, const Ref<SceneObject>& tree) {
    for (; object; object = object->parent())
        if (tree == object) return true;
    return false;
}

}  // namespace

void EventSystem::Join() {
    static bool s_joined = false;
    // Registered twice, Dispatch would handle each touch twice.
    if (std::exchange(s_joined, true)) return;
    MainLoop::Add(eFrameWork::Pointer, &EventSystem::Dispatch);
    // A finger that taps moves by up to a sixteenth of an inch, which is more pixels on a finer screen.
    s_dragThreshold = std::max(s_dragThreshold, int(Device::ScreenDpi() / 16));
}

SceneObject* EventSystem::ObjectAt(const Vec2& pixel) {
    // Clamping changes only a pixel that lies outside the screen, so any difference means there is
    // nothing to hit.
    if (pixel != glm::clamp(pixel, Vec2(0), Vec2(Screen::size()))) return nullptr;
    const auto& canvases = Canvas::all();
    const bool sceneHidden = Canvas::IsSceneHidden();
    // Both loops run from the back, because what comes later in a list lies above.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        if (sceneHidden && !(*canvas)->isOverlay()) continue;
        GraphicList& list = (*canvas)->graphics();
        list.Update();
        for (auto entry = list.entries().rbegin(); entry != list.entries().rend(); ++entry) {
            const Graphic& graphic = *entry->graphic;
            // A negative group index means no group. A group that does not block is passed over,
            // and the search goes on with what lies beneath.
            if (!graphic.touchTarget || (entry->group >= 0 && !list.groups()[entry->group].blocksTouches)) continue;
            const Vec2 point = (*canvas)->PointOn(graphic.transform(), pixel);
            if (graphic.area().Contains(point) &&
                list.Shows(entry->clip, Vec2(graphic.transform().TransformPoint({point, 0}))))
                return &graphic.object();
        }
    }
    return nullptr;
}

/// A thumb that walks or strikes is hardly ever lifted for longer than that.
void EventSystem::CountRow() {
    constexpr double kPause = 0.4;
    const double now = Time::unscaledNow();
    // While a finger is held the row goes on, however long it rests. Taps 0.2 seconds apart are
    // one row; after a gap of 0.5 the next touch begins another.
    if (s_pointers.empty() && now - s_lastTouch > kPause) s_rowBegan = now;
    s_lastTouch = now;
}

void EventSystem::Dispatch() {
    for (const Touch& touch : Input::touches()) {
        // A handler may have switched the interface off during this loop; the rest of the touches
        // is dropped and the held fingers are let go below.
        if (!s_enabled) break;
        CountRow();
        const auto found = std::find_if(s_pointers.begin(), s_pointers.end(),
                                        [&](const Pointer& pointer) { return pointer.event.id == touch.id; });
        const bool known = found != s_pointers.end();
        if (known) Move(*found, touch.position);
        if (known && touch.phase != Touch::ePhase::Move) {
            // Pressed twice: its lifting got lost.
            Release(*found, s_enabled && touch.phase == Touch::ePhase::Up);
            s_pointers.erase(found);
        }
        if (touch.phase == Touch::ePhase::Down) Press(touch);
    }
    if (s_enabled) {
        for (const WheelTurn& turn : Input::wheelTurns())
            Send(Ref(FindTaker<DragTarget>(ObjectAt(turn.position))), &DragTarget::OnWheel, turn.steps);
        return;
    }
    for (const Pointer& pointer : s_pointers) Release(pointer, false);
    s_pointers.clear();
}

bool EventSystem::IsSecondHalf(const SceneObject* hit, const Vec2& position) {
    // With a threshold of 10 the second press has to lie within 40 pixels of the last click and
    // begin less than 0.3 seconds after it. On the same page it is an ordinary click, so fast
    // tapping on one button counts.
    return hit && s_lastClick.time >= 0 && Time::unscaledNow() - s_lastClick.time < kDoubleClick &&
           glm::distance(position, s_lastClick.position) < kSamePlace * float(s_dragThreshold) &&
           s_lastClick.page != PageOf(*hit);
}

bool EventSystem::IsSwipe(const Pointer& pointer) {
    return glm::distance(pointer.event.position, pointer.event.pressPosition) > kSamePlace * float(s_dragThreshold);
}

void EventSystem::Press(const Touch& touch) {
    SceneObject* hit = ObjectAt(touch.position);
    const ComesUnasked* unasked = hit ? hit->GetInParents<ComesUnasked>() : nullptr;
    // The flag is taken first, so each press uses it up, even one that hits nothing or needs no
    // permission.
    const bool isMeant = std::exchange(s_isMeant, false) || !unasked || unasked->IsMeant(s_rowBegan);
    Pointer pointer;
    pointer.event = {touch.id, touch.position, touch.position, Vec2(0), false};
    pointer.dragged = FindTaker<DragTarget>(hit);
    pointer.isUnasked = unasked;
    // The drag target is asked even if the press is not meant. When OnTouch returns true, nothing
    // is pressed and the finger can only drag.
    if ((!pointer.dragged || !pointer.dragged->Need<DragTarget>().OnTouch()) && isMeant)
        pointer.pressed = FindTaker<PointerHandler>(hit);
    pointer.inside = true;
    pointer.isSecondHalf = IsSecondHalf(hit, touch.position);
    // Stored before the handler runs: if that switches the interface off, Dispatch still finds the
    // finger and lets it go.
    s_pointers.push_back(pointer);
    Send(pointer.pressed, &PointerHandler::OnPointerDown, pointer.event);
}

void EventSystem::Move(Pointer& pointer, const Vec2& position) {
    PointerEvent& event = pointer.event;
    // Returning here leaves `movedIn` alone, by which Release sees that the finger has come to
    // rest.
    if (position == event.position) return;
    event.delta = position - event.position;
    event.position = position;
    pointer.movedIn = Time::frame();

    if (pointer.pressed && IsWithin(ObjectAt(position), pointer.pressed) != pointer.inside) {
        pointer.inside = !pointer.inside;
        Send(pointer.pressed, pointer.inside ? &PointerHandler::OnPointerEnter : &PointerHandler::OnPointerExit, event);
    }
    if (!event.dragging && pointer.dragged &&
        glm::distance(event.position, event.pressPosition) >= float(s_dragThreshold)) {
        event.dragging = true;
        // An object that takes both keeps its press, and can still be clicked at the end of the
        // drag.
        if (pointer.pressed && pointer.pressed != pointer.dragged) {
            // The list scrolls: the button in it was not meant.
            Send(pointer.pressed, &PointerHandler::OnPointerUp, event);
            pointer.pressed = nullptr;
        }
        Send(pointer.dragged, &DragTarget::OnBeginDrag, event);
    }
    if (event.dragging) Send(pointer.dragged, &DragTarget::OnDrag, event);
}

void EventSystem::Release(const Pointer& pointer, bool clicks) {
    PointerEvent event = pointer.event;
    // Lifted while it moved, it keeps its last movement: that is how a swipe is told from a drag that came to rest.
    if (Time::frame() - pointer.movedIn > 1) event.delta = Vec2(0);
    Send(pointer.pressed, &PointerHandler::OnPointerUp, event);
    if (clicks && pointer.inside && pointer.pressed && !pointer.isSecondHalf &&
        !(pointer.isUnasked && IsSwipe(pointer))) {
        // Noted before the handler runs, which may destroy the page or call ForgetClick; a note
        // made afterwards would undo that.
        s_lastClick = {PageOf(*pointer.pressed), event.position, Time::unscaledNow()};
        Send(pointer.pressed, &PointerHandler::OnPointerClick, event);
    }
    if (event.dragging) Send(pointer.dragged, &DragTarget::OnEndDrag, event);
}
