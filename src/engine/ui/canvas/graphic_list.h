#pragma once
#include <vector>

#include "engine/core/math.h"
#include "engine/ui/layout/area.h"

class Canvas;
class CanvasGroup;
class ClipArea;
class Gradient;
class Graphic;
class Rect;
class SceneObject;

/// The graphics of one canvas in the order in which they are drawn, with what holds for them from above. Walks the tree
/// only when that has changed.
class GraphicList {
public:
    struct Entry {
        Graphic* graphic;
        int group;  // in `groups`, -1: none
        int clip;   // in `clips`, -1: none
        const Gradient* gradient;
        bool gray;
    };
    struct Group {
        const CanvasGroup* group;
        int above;
        float alpha;  // with everything above
        bool blocksTouches;
        Vec2 shift;
    };
    struct Clip {
        const ClipArea* own;
        const Rect* rect;
        int above;
        Area area;  // as seen from the world, with everything above
    };

    explicit GraphicList(Canvas& canvas) : _canvas(canvas) {}

    /// Brings everything up to date; call it before reading. True when there are other entries than before.
    bool Update();
    /// Whether a point of the world, as it is seen on the canvas, is not cut off.
    bool Shows(int clip, const Vec2& point) const { return clip < 0 || _clips[clip].area.Contains(point); }
    const std::vector<Entry>& entries() const { return _entries; }
    const std::vector<Group>& groups() const { return _groups; }
    const std::vector<Clip>& clips() const { return _clips; }

private:
    void Walk(const SceneObject& object, int group, int clip);

    Canvas& _canvas;
    unsigned _version = 0;
    bool _known = false;
    std::vector<Entry> _entries;
    std::vector<Group> _groups;
    std::vector<Clip> _clips;
};
