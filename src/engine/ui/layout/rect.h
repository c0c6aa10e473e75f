#pragma once
#include <limits>

#include "engine/core/component.h"
#include "engine/core/ref.h"
#include "engine/ui/layout/area.h"

class Fields;

/// A distance or size of a template. Null is as if it was never said.
struct RectLength {
    float value = std::numeric_limits<float>::quiet_NaN();
    unsigned saidIn = 0;  // the later, the stronger

    bool said() const { return value == value; }
};

/// Where a part of the interface stands within the part above it, and how large it is. All lengths are units of the
/// canvas (a screen is 720 wide), y upwards.
///
/// Templates say it with the distances to the edges of the parent and with sizes:
///
///     { "type": "Rect", "left": 24, "right": 24, "top": 124, "height": 96 }
///
/// `left` and `right` together stretch it, one of them holds it there, `width` alone keeps it in the middle, from where
/// `x` moves it; nothing at all fills the width. The same goes for `top`, `bottom`, `height` and `y`. Who includes a
/// part says only what is different: of three that cannot all hold, the one said first gives way. An object without a
/// Rect fills its parent.
///
/// In code the place is an anchor (a part of the parent, 0 to 1) and distances from it. The transform follows at once,
/// and whoever moves the transform moves the anchored position. What hangs on an edge of the parent follows it.
class Rect final : public Component {
public:
    static void Describe(Fields& fields);
    /// That of the object or of the nearest one above.
    static Rect* Around(const SceneObject& object);

    Vec2 size() const { return area().size(); }
    float width() const { return size().x; }
    float height() const { return size().y; }
    /// Counted from the pivot, which is where the transform stands.
    const Area& area() const;

    const Vec2& anchorMin() const { return Placed()._anchorMin; }
    const Vec2& anchorMax() const { return Placed()._anchorMax; }
    const Vec2& pivot() const { return _pivot; }
    /// From the anchor to the pivot.
    Vec2 anchoredPosition() const;
    /// What it is larger than the stretch between its anchors; the size itself where they are one point.
    const Vec2& sizeDelta() const { return Placed()._sizeDelta; }
    /// From the anchors to the lower left and upper right corner.
    Vec2 offsetMin() const { return anchoredPosition() - sizeDelta() * _pivot; }
    Vec2 offsetMax() const { return anchoredPosition() + sizeDelta() * (Vec2(1) - _pivot); }

    /// Keeps the distances to the anchors as they are.
    void SetAnchors(const Vec2& min, const Vec2& max);
    /// The area stays where it is.
    void SetPivot(const Vec2& pivot);
    void SetAnchoredPosition(const Vec2& position);
    void SetSizeDelta(const Vec2& delta);
    void SetOffsets(const Vec2& min, const Vec2& max);
    /// Whatever the anchors are. The pivot stays.
    void SetSize(const Vec2& size);
    void SetWidth(float width) { SetSize({width, height()}); }
    void SetHeight(float height) { SetSize({width(), height}); }
    /// As SetSize, but it grows away from the edge that it hangs on.
    void Grow(const Vec2& size);

    /// A point of the screen, in pixels, on the plane of this, counted from the pivot.
    Vec2 FromScreen(const Vec2& pixel) const;

    /// Takes its place within its parent anew, and what hangs on it with it.
    void Place();

    void OnCreated() override;
    void OnEnabled() override;
    /// Clones start from where the original stands, not from its template.
    void CopyFrom(const Rect& original, const class CloneMap& map);

private:
    const Rect& Placed() const;
    void ReadEdges();
    static void PlaceBelow(const SceneObject& object);

    // Of the template, for the first layout.
    RectLength _left, _right, _top, _bottom, _width, _height, _x, _y;

    Vec2 _anchorMin{0}, _anchorMax{1}, _pivot{0.5f};
    Vec2 _anchored{0}, _sizeDelta{0};

    // As of the last layout.
    Area _area;
    Vec2 _anchorPoint{0};
    Vec2 _written{0};  // the place that the transform got
    const SceneObject* _parent = nullptr;
    bool _placed = false;
    bool _edgesRead = false;
};
