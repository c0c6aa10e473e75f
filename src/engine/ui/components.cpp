#include "engine/ui/components.h"

#include "engine/core/component_type.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"

void AddUiComponents(ComponentRegistry& registry) {
    registry.Add<Button>("Button");
    registry.Add<Canvas>("Canvas");
    registry.Add<CanvasGroup>("CanvasGroup");
    registry.Add<ClipArea>("ClipArea");
    registry.Add<Rect>("Rect");
}
