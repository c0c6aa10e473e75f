#include "engine/ui/components.h"

#include "engine/core/component_type.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"

void AddUiComponents(ComponentRegistry& registry) {
    registry.Add<Button>("Button");
    registry.Add<Canvas>("Canvas");
    registry.Add<CanvasGroup>("CanvasGroup");
    registry.Add<ClipArea>("ClipArea");
    registry.Add<Gradient>("Gradient");
    registry.Add<Grayscale>("Grayscale");
    registry.Add<Image>("Image");
    registry.Add<Rect>("Rect");
    registry.Add<Text>("Text");
}
