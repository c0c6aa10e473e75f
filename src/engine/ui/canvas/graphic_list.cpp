/*
 * Flattens the tree below a canvas into entries in drawing order, with groups and clips that refer
 * to their parents by index. Update walks the tree only when its version has changed, but works
 * out opacity, shift and clip areas at each call, since these can change without touching the
 * tree.
 */
#include "engine/ui/canvas/graphic_list.h"

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/layout/rect.h"

namespace {

// Areas that do not meet give an empty one instead of a reversed one: 0 to 10 and 20 to 30 give 20
// to 20.
Area Overlap(const Area& a, const Area& b) {
    const Vec2 min = glm::max(a.min, b.min);
    return {min, glm::max(min, glm::min(a.max, b.max))};
}

}  // namespace

bool GraphicList::Update() {
    // The version alone would not do: the first one may equal the initial 0.
    const bool changed = !_known || _version != _canvas.object().treeVersion();
    if (changed) {
        _known = true;
        _version = _canvas.object().treeVersion();
        _entries.clear();
        _groups.clear();
        _clips.clear();
        Walk(_canvas.object(), -1, -1);
    }
    // Walk enters a parent before what lies below it, so one pass forward finds the values above
    // already complete.
    for (Group& group : _groups) {
        group.alpha = Clamp01(group.group->alpha);
        group.blocksTouches = group.group->blocksTouches;
        group.shift = group.group->shift;
        if (group.above < 0) continue;
        group.alpha *= _groups[group.above].alpha;
        group.blocksTouches &= _groups[group.above].blocksTouches;
        group.shift += _groups[group.above].shift;
    }
    for (Clip& clip : _clips) {
        const Area& area = clip.rect->area();
        const Vec2 a(clip.rect->transform().TransformPoint({area.min - clip.own->margin, 0}));
        const Vec2 b(clip.rect->transform().TransformPoint({area.max + clip.own->margin, 0}));
        // Sorted again, because a mirrored transform swaps the corners.
        clip.area = {glm::min(a, b), glm::max(a, b)};
        if (clip.above >= 0) clip.area = Overlap(clip.area, _clips[clip.above].area);
    }
    return changed;
}

void GraphicList::Walk(const SceneObject& object, int group, int clip) {
    const std::size_t first = _entries.size();
    const Gradient* gradient = nullptr;
    bool gray = false;
    for (Component* component : object.components()) {
        // A nested canvas that is switched off is passed over too, and its graphics join this
        // list.
        if (!component->activeAndEnabled()) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component)) {
            _entries.push_back({graphic, 0, 0, nullptr, false});
        } else if (const auto* own = dynamic_cast<CanvasGroup*>(component)) {
            _groups.push_back({own, group, 1, true, Vec2(0)});
            group = int(_groups.size()) - 1;
        } else if (const auto* cut = dynamic_cast<ClipArea*>(component)) {
            const Rect* rect = Rect::Around(object);
            if (!rect) continue;
            _clips.push_back({cut, rect, clip, {}});
            clip = int(_clips.size()) - 1;
        } else if (const auto* colors = dynamic_cast<Gradient*>(component)) {
            gradient = colors;
        } else if (dynamic_cast<Grayscale*>(component)) {
            gray = true;
        } else if (auto* canvas = dynamic_cast<Canvas*>(component); canvas && canvas != &_canvas && canvas->sorts()) {
            // Graphics of the same object may have been entered before its canvas was met.
            _entries.resize(first);  // it draws by itself
            return;
        }
    }
    // Filled in after the loop, so that the order of the components on an object does not matter.
    for (std::size_t i = first; i < _entries.size(); ++i)
        _entries[i] = {_entries[i].graphic, group, clip, gradient, gray};
    // Group and clip are handed down; gradient and gray end with their own object.
    for (const SceneObject* child : object.children())
        if (child->activeInHierarchy()) Walk(*child, group, clip);
}
