/*
 * Moves a content rect within a view by finger, wheel or call, and lets it run on and spring back.
 * The offset is read from where the content stands instead of being stored, so layout changes
 * count at once. While a finger drags, its way sets the offset and OnLateUpdate measures the speed
 * that results; after the lift OnLateUpdate spends that speed and pulls back what lies beyond an
 * end. SetOffset clamps and stops the movement, MoveTo does neither.
 */
#include "engine/ui/widgets/scroll_view.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/layout/rect.h"

namespace {

constexpr float kSlowdown = 3.5f;    // a second
constexpr float kPullBack = 12;      // a second
constexpr float kSlowest = 15;       // units a second
constexpr float kFast = 300;         // units a second; nobody means to press what runs past like this
constexpr float kMostStretch = 160;  // units beyond the end
constexpr float kWheelStep = 130;    // units that it runs on

// The further it is pulled over its end, the less it follows.
float Stretched(float offset, float range) {
    // Within the range, beyond is 0 and the offset stays as it is. A pull of 160 units too far
    // shows as 160 * 160 / 320 = 80, and the overhang stays below 160 however far the finger goes.
    const float beyond = offset < 0 ? offset : std::max(offset - range, 0.f);
    const float held = kMostStretch * beyond / (kMostStretch + std::abs(beyond));
    return offset - beyond + held;
}

}  // namespace

void ScrollView::Describe(Fields& fields) {
    fields.Add<&ScrollView::content, &ScrollView::horizontal, &ScrollView::vertical, &ScrollView::ScrollToStart>();
}

// How far it can be moved. The offset grows as the content moves left and up.
Vec2 ScrollView::Range() const {
    const Rect* view = Rect::Around(object());
    if (!view) return Vec2(0);
    // Content smaller than the view would give a negative range, which is no valid upper bound for
    // the clamps. Needs content to be set; the callers test that.
    const Vec2 range = glm::max(content->size() + Vec2(0, _roomBelow) - view->size(), Vec2(0));
    return {horizontal ? range.x : 0, vertical ? range.y : 0};
}

Vec2 ScrollView::offset() const {
    const Rect* view = Rect::Around(object());
    if (!view || !content) return Vec2(0);
    const Vec2 place(content->transform().localPosition());
    return {view->area().min.x - place.x - content->area().min.x, place.y + content->area().max.y - view->area().max.y};
}

void ScrollView::MoveTo(const Vec2& to) {
    const Vec2 way = to - offset();
    if (way == Vec2(0)) return;
    content->SetAnchoredPosition(content->anchoredPosition() + Vec2(horizontal ? -way.x : 0, vertical ? way.y : 0));
}

void ScrollView::SetOffset(const Vec2& to) {
    _speed = Vec2(0);
    if (content) MoveTo(glm::clamp(to, Vec2(0), Range()));
}

void ScrollView::ScrollToStart() {
    SetOffset(Vec2(0));
}

void ScrollView::Show(const Rect& part, float margin) {
    const Rect* view = Rect::Around(object());
    if (!view || !content) return;
    const Vec3 a = part.transform().TransformPoint({part.area().min, 0});
    const Vec3 b = part.transform().TransformPoint({part.area().max, 0});
    // low is the room left of and below the part, high the room right of and above it, less the
    // margin; negative means cut. If both sides are cut, the left and the upper one win. A part
    // from 1200 to 1290 below the start, in a view 600 high at offset 0, has 600 - 1290 - 24 =
    // -714 below it, so the offset becomes 714.
    const Vec2 low = Vec2(view->transform().InverseTransformPoint(a)) - margin - view->area().min;
    const Vec2 high = view->area().max - Vec2(view->transform().InverseTransformPoint(b)) - margin;
    const Vec2 now = offset();
    SetOffset({now.x + (low.x < 0    ? low.x
                        : high.x < 0 ? -high.x
                                     : 0),
               now.y + (high.y < 0  ? high.y
                        : low.y < 0 ? -low.y
                                    : 0)});
}

void ScrollView::BeginWithWholeParts() {
    const Rect* view = Rect::Around(object());
    if (!view || !content) return;
    const ClipArea* clip = Get<ClipArea>();
    const float edge = view->area().max.y + (clip ? clip->margin : 0);
    float hidden = 0;
    for (const SceneObject* part : content->object().children()) {
        const Rect* rect = part->activeSelf() ? part->Get<Rect>() : nullptr;
        if (!rect) continue;
        const auto height = [&](const Vec2& corner) {
            return view->transform().InverseTransformPoint(rect->transform().TransformPoint(Vec3(corner, 0))).y;
        };
        constexpr float kRounding = 1, kShadow = 8;
        const float low = height(rect->area().min);
        if (height(rect->area().max) > edge + kRounding && low < edge) hidden = std::max(hidden, edge - low + kShadow);
    }
    const Vec2 wanted = offset() + Vec2(0, hidden);
    // Has to come before SetOffset, whose clamp would stop at the old end. Content of 1990 in a
    // view of 600 ends at 1390; to reach 1398 it needs 8 units of room.
    _roomBelow = std::max(wanted.y + view->height() - content->height(), 0.f);
    SetOffset(wanted);
}

bool ScrollView::OnTouch() {
    // Read before the speed is cleared. During a drag the speed stays, so a second finger does not
    // spoil the run of the first.
    const bool wasFast = glm::length(_speed) > kFast;
    if (!_dragged) _speed = Vec2(0);
    return wasFast;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    const Rect* view = Rect::Around(object());
    if (_dragged || !view || !content) return;
    _dragged = true;
    _finger = event.id;
    _speed = Vec2(0);
    // It starts to move from where it is, without a jump over the way that told the drag from a touch.
    _dragFrom = view->FromScreen(event.position);
    _offsetFrom = _last = offset();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!_dragged || event.id != _finger || !content) return;
    const Vec2 way = Rect::Around(object())->FromScreen(event.position) - _dragFrom;
    // Reckoned from the start of the drag each time, so that what one event stretched is not
    // stretched again by the next.
    const Vec2 to = _offsetFrom + Vec2(-way.x, way.y), range = Range();
    MoveTo({Stretched(to.x, range.x), Stretched(to.y, range.y)});
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.id != _finger) return;
    _dragged = false;
    if (event.delta == Vec2(0)) _speed = Vec2(0);
}

void ScrollView::OnWheel(float steps) {
    // A speed that fades at the rate kSlowdown covers speed / kSlowdown in all: 130 * 3.5 = 455
    // units a second run about 130 units. Steps in quick succession add up.
    if (!_dragged) _speed[vertical ? 1 : 0] -= steps * kWheelStep * kSlowdown;
}

void ScrollView::OnDisabled() {
    // Left set, it would make OnBeginDrag refuse the next finger.
    _dragged = false;
    _speed = Vec2(0);
}

// In real time: lists move while the fight stands still.
void ScrollView::OnLateUpdate() {
    const float seconds = Time::unscaledDelta();
    if (!content || seconds <= 0) return;
    const Vec2 now = offset(), range = Range();
    if (_dragged) {
        // Half old, half new, so that one uneven frame does not decide how far it runs on.
        _speed = Lerp(_speed, (now - _last) / seconds, 0.5f);
        _last = now;
        return;
    }
    Vec2 next = now + _speed * seconds;
    for (int axis = 0; axis < 2; ++axis) {
        const float inside = std::clamp(next[axis], 0.f, range[axis]);
        if (next[axis] != inside) {
            _speed[axis] *= std::max(0.f, 1 - kPullBack * seconds);
            // At 60 frames a second this takes off 12 / 60 = a fifth of the overhang each frame:
            // 100, 80, 64. It would only come ever closer, so the last half unit is skipped.
            next[axis] = Lerp(next[axis], inside, kPullBack * seconds);
            if (std::abs(next[axis] - inside) < 0.5f) next[axis] = inside;
        }
        // The exponential gives the same slowdown over a second, whatever the frame rate.
        _speed[axis] *= std::exp(-kSlowdown * seconds);
        if (std::abs(_speed[axis]) < kSlowest) _speed[axis] = 0;
    }
    MoveTo(next);
}
