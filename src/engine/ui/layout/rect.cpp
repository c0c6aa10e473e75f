/*
 * Turns the edges and sizes of a template into anchors, and these into an area and a position of
 * the transform. Place does the work: it starts from the area of the nearest Rect above and passes
 * a change of its own area down. Getters of the layout go through Placed, which lays out first
 * when that has not happened yet or the parent is another. The position last written to the
 * transform is remembered, so a different one is known as a move from outside and taken over.
 */
#include "engine/ui/layout/rect.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"

template <>
struct FieldType<RectLength> {
    static void Read(RectLength& field, const Json& json, FieldReader& reader) {
        // Cleared first, so that a null wipes out what was said before.
        field = {};
        if (json.IsNull()) return;
        FieldType<float>::Read(field.value, json, reader);
        field.saidIn = FieldReader::round();
    }
};

namespace {

/// The place along one axis, from its low end (left, bottom) on.
struct Span {
    float anchorMin = 0, anchorMax = 1, anchored = 0, sizeDelta = 0;
};

Span ReadAxis(RectLength low, RectLength high, RectLength size, RectLength shift, float pivot) {
    // What an include says gives way to what was said over it; a size stays as long as it can.
    if (shift.said() && low.said() && low.saidIn < shift.saidIn) low = {};
    if (shift.said() && high.said() && high.saidIn < shift.saidIn) high = {};
    if (shift.said() && shift.saidIn < std::max(low.saidIn, high.saidIn)) shift = {};
    // Edges of 24 from round 1 and a width of 96 from round 2 drop the right edge, as a tie
    // between edges goes to the low one. Were both edges newer than the size, the size would go
    // and the part would stretch.
    if (low.said() && high.said() && size.said()) {
        if (std::min(low.saidIn, high.saidIn) > size.saidIn)
            size = {};
        else
            (low.saidIn < high.saidIn ? low : high) = {};
    }
    if (!low.said() && !high.said() && !size.said() && !shift.said()) return {};
    // With 100 and 20 in a parent of 720 and the pivot at 0.5, the pivot stands 40 past the middle
    // and the size is 720 - 120 = 600.
    if (low.said() && high.said()) return {0, 1, low.value * (1 - pivot) - high.value * pivot, -low.value - high.value};
    const float length = size.said() ? size.value : 0;
    if (low.said()) return {0, 0, low.value + length * pivot, length};
    if (high.said()) return {1, 1, -high.value - length * (1 - pivot), length};
    // The pivot term keeps the area in the middle wherever the pivot is: length 100 and pivot 0
    // give -50.
    return {0.5f, 0.5f, length * (pivot - 0.5f) + (shift.said() ? shift.value : 0), length};
}

}  // namespace

void Rect::Describe(Fields& fields) {
    fields.Add<&Rect::_left, &Rect::_right, &Rect::_top, &Rect::_bottom, &Rect::_width, &Rect::_height, &Rect::_x,
               &Rect::_y, &Rect::_pivot>();
}

Rect* Rect::Around(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->parent())
        if (Rect* found = at->Get<Rect>()) return found;
    return nullptr;
}

void Rect::ReadEdges() {
    // Read once, or the template would overwrite what code has set since.
    if (_edgesRead) return;
    _edgesRead = true;
    const Span across = ReadAxis(_left, _right, _width, _x, _pivot.x);
    const Span up = ReadAxis(_bottom, _top, _height, _y, _pivot.y);
    _anchorMin = {across.anchorMin, up.anchorMin};
    _anchorMax = {across.anchorMax, up.anchorMax};
    _anchored = {across.anchored, up.anchored};
    _sizeDelta = {across.sizeDelta, up.sizeDelta};
}

const Rect& Rect::Placed() const {
    // Laying out when asked is what makes sizes right before the first frame; nobody sees the difference.
    if (!_placed || _parent != object().parent()) const_cast<Rect*>(this)->Place();
    return *this;
}

void Rect::Place() {
    ReadEdges();
    const SceneObject* parent = object().parent();
    const Rect* above = parent ? Around(*parent) : nullptr;
    const Area outer = above ? above->area() : Area();
    const Vec2 low = outer.min + _anchorMin * outer.size();
    const Vec2 stretch = (_anchorMax - _anchorMin) * outer.size();
    const Vec2 anchorPoint = low + stretch * _pivot;

    const Vec3 place = transform().localPosition();
    // Somebody moved the transform. The distance counts from the old anchor point, under which the
    // move was made, so it holds even if the parent has changed its size too. At a first layout or
    // under a new parent the old point means nothing, and the new one serves.
    if (Vec2(place) != _written) _anchored = Vec2(place) - (_placed && parent == _parent ? _anchorPoint : anchorPoint);
    _anchorPoint = anchorPoint;
    _written = anchorPoint + _anchored;
    if (Vec2(place) != _written) transform().SetLocalPosition({_written, place.z});

    const Vec2 size = stretch + _sizeDelta;
    const Area area{-size * _pivot, size * (Vec2(1) - _pivot)};
    // Children count from the pivot of this, so a mere move needs no layout below.
    const bool changed = !_placed || area != _area;
    _area = area;
    // Set before going down, because the children ask this for its area, and that would start
    // Place again.
    _parent = parent;
    _placed = true;
    if (changed) PlaceBelow(object());
}

// Looks through an object without a Rect to those below it. At a Rect it stops, as Place goes on
// from there if the area changes.
void Rect::PlaceBelow(const SceneObject& object) {
    for (const SceneObject* child : object.children()) {
        if (Rect* rect = child->Get<Rect>())
            rect->Place();
        else
            PlaceBelow(*child);
    }
}

const Area& Rect::area() const {
    return Placed()._area;
}

// Reckons in a move of the transform that no layout has taken over yet.
Vec2 Rect::anchoredPosition() const {
    const Vec2 place(Placed().transform().localPosition());
    return place == _written ? _anchored : place - _anchorPoint;
}

void Rect::SetAnchors(const Vec2& min, const Vec2& max) {
    if (min == anchorMin() && max == anchorMax()) return;
    _anchored = anchoredPosition();
    _written = Vec2(transform().localPosition());
    _anchorMin = min;
    _anchorMax = max;
    Place();
}

void Rect::SetPivot(const Vec2& pivot) {
    // Moves by the share of the size delta alone; Place adds that of the stretch, since the anchor
    // point depends on the pivot too.
    const Vec2 moved = anchoredPosition() + (pivot - _pivot) * _sizeDelta;
    _pivot = pivot;
    SetAnchoredPosition(moved);
}

void Rect::SetAnchoredPosition(const Vec2& position) {
    Placed();
    _anchored = position;
    // Marks the present position as known. Otherwise Place would take an earlier move of the
    // transform for the latest word and drop the given position.
    _written = Vec2(transform().localPosition());
    Place();
}

void Rect::SetSizeDelta(const Vec2& delta) {
    // Has the template read first, which would otherwise overwrite the new value.
    Placed();
    _sizeDelta = delta;
    Place();
}

void Rect::SetOffsets(const Vec2& min, const Vec2& max) {
    Placed();
    _sizeDelta = max - min;
    SetAnchoredPosition(min + _sizeDelta * _pivot);
}

void Rect::SetSize(const Vec2& size) {
    SetSizeDelta(sizeDelta() + size - this->size());
}

void Rect::Grow(const Vec2& size) {
    const Vec2 more = size - this->size();
    if (more == Vec2(0)) return;
    // Hung on the left with the pivot in the middle, 40 more move it by 40 * (0.5 - 0) = 20, and
    // the left edge stays. With its anchors centred it grows to both sides.
    const Vec2 anchor = (_anchorMin + _anchorMax) * 0.5f;
    const Vec2 moved = anchoredPosition() + more * (_pivot - anchor);
    _sizeDelta += more;
    SetAnchoredPosition(moved);
}

Vec2 Rect::FromScreen(const Vec2& pixel) const {
    const Canvas* canvas = object().GetInParents<Canvas>();
    return canvas ? canvas->PointOn(Placed().transform(), pixel) : Vec2(0);
}

void Rect::OnCreated() {
    Place();
}

void Rect::OnEnabled() {
    Placed();
}

void Rect::CopyFrom(const Rect& original, const CloneMap&) {
    _anchorMin = original._anchorMin;
    _anchorMax = original._anchorMax;
    _anchored = original._placed ? original.anchoredPosition() : original._anchored;
    _sizeDelta = original._sizeDelta;
    // When set, it keeps the first layout of the clone from reading the edges over the values
    // copied here.
    _edgesRead = original._edgesRead;
    // A place that a template gives to its transform counts as a move, at the first layout.
    if (original._placed) _written = Vec2(original.transform().localPosition());
}
