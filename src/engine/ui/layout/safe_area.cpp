#include "engine/ui/layout/safe_area.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"

void SafeArea::Describe(Fields& fields) {
    fields("toEdges", &SafeArea::toEdges);
}

void SafeArea::OnLateUpdate() {
    Rect* rect = Get<Rect>();
    const Canvas* canvas = object().GetInParents<Canvas>();
    if (!rect || !canvas || !canvas->isOverlay()) return;
    const float beside = (float(Screen::size().x) / canvas->scaleFactor() - Canvas::kWidth) / 2;
    const float aside = toEdges ? std::max(beside, 0.f) : 0;
    const Vec4 wanted = s_insets / canvas->scaleFactor() - Vec4(aside, 0, aside, 0), more = wanted - _applied;
    if (more == Vec4(0)) return;
    _applied = wanted;
    rect->SetOffsets(rect->offsetMin() + Vec2(more.x, more.y), rect->offsetMax() - Vec2(more.z, more.w));
}
