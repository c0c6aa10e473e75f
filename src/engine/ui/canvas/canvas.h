#pragma once
#include "engine/core/component.h"
#include "engine/core/ref.h"
#include "engine/ui/canvas/graphic_list.h"
#include "engine/ui/layout/area.h"

class Camera;
class Fields;
struct Ray;

/// The surface that a part of the interface is drawn on, with everything below it in the tree.
///
/// By itself it lies over the screen: 720 units wide, at least 1280 high; a taller screen gives more height, a wider
/// one keeps the column in its middle, and what is content with less height (`leastHeight`) is larger there. Its
/// transform counts pixels from the lower left corner, so that `SetPosition` of anything on it takes a place on the
/// screen. With `world` it stands in the scene, as large as its Rect says.
class Canvas final : public Component {
public:
    static void Describe(Fields& fields);
    static constexpr float kWidth = 720;
    static constexpr float kHeight = 1280;

    /// In the scene instead of over the screen. Only for the outermost of several canvases.
    bool world = false;
    /// In the scene, but nothing there hides it.
    bool inFront = false;
    /// Uses the sides of wider windows too, for what lies over a scene that goes on there.
    bool wide = false;
    /// In units: what it needs.
    float leastHeight = kHeight;
    /// In units: a page that has more to show takes this width in a window with room for it.
    float spread = kWidth;
    /// In units: in a window with even more room it grows up to this width; 0: never.
    float widest = 0;
    /// In units: what it needs then; 0: as much as otherwise.
    float spreadHeight = 0;
    /// Covers all of its column: the scene below need not be drawn, unless it is seen at the sides of a wider window.
    bool hidesScene = false;
    /// Sees a canvas in the scene and takes its touches. None: the main camera.
    Ref<Camera> eventCamera;

    /// Higher ones lie above lower ones; of the same order, the one that was switched on last.
    int sortOrder() const;
    void SetSortOrder(int order);
    /// Without an order of its own a canvas within another is a part of that one.
    bool sorts() const { return _sortOrder != kOfParent || !parentCanvas(); }

    /// The next canvas above; null for the outermost.
    Canvas* parentCanvas() const;
    const Canvas& root() const;
    bool isOverlay() const { return !root().world; }
    bool isSpread() const { return spread > kWidth && width() >= spread; }
    /// Screen pixels for a unit of an overlay.
    float scaleFactor() const;

    /// A pixel of the screen on the plane of a transform, in its own units; infinite when it is not seen there.
    Vec2 PointOn(const Transform& plane, const Vec2& pixel) const;

    /// All that are switched on and sort by themselves, from the lowest to the highest.
    static const std::vector<Canvas*>& all();
    /// A page covers the scene: what stands in it is neither drawn nor touched.
    static bool IsSceneHidden();
    /// What is drawn on it, in this order.
    GraphicList& graphics() { return _graphics; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static constexpr int kOfParent = -1 << 30;
    static void LayoutAll();
    void FillScreen();
    /// In units, of an overlay.
    float width() const;
    Ray RayFrom(const Vec2& pixel) const;

    int _sortOrder = kOfParent;
    Vec2 _screen{0};
    GraphicList _graphics{*this};
};
