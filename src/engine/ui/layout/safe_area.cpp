/*
 * Moves the edges of a Rect inwards by the insets, on overlay canvases only.
 */
#include "engine/ui/layout/safe_area.h"

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"

void SafeArea::OnLateUpdate() {
    Rect* rect = Get<Rect>();
    const Canvas* canvas = object().GetInParents<Canvas>();
    if (!rect || !canvas || !canvas->isOverlay()) return;
    // Pixels become units, and only the difference to what was applied before is added, so
    // repeated calls do not add up.
    const Vec4 wanted = s_insets / canvas->scaleFactor(), more = wanted - _applied;
    if (more == Vec4(0)) return;
    _applied = wanted;
    rect->SetOffsets(rect->offsetMin() + Vec2(more.x, more.y), rect->offsetMax() - Vec2(more.z, more.w));
}
