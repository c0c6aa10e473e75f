#include "engine/ui/components.h"

#include "engine/core/component_type.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/layout/safe_area.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/drag_area.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"
#include "engine/ui/widgets/tween_animation.h"

void AddUiComponents(ComponentRegistry& registry) {
    registry.Add<Button>("Button");
    registry.Add<ButtonFace>("ButtonFace");
    registry.Add<Canvas>("Canvas");
    registry.Add<CanvasGroup>("CanvasGroup");
    registry.Add<ClipArea>("ClipArea");
    registry.Add<Column>("Column");
    registry.Add<DragArea>("DragArea");
    registry.Add<EnergyBar>("EnergyBar");
    registry.Add<FitText>("FitText");
    registry.Add<Gradient>("Gradient");
    registry.Add<Grayscale>("Grayscale");
    registry.Add<Grid>("Grid");
    registry.Add<Image>("Image");
    registry.Add<InputField>("InputField");
    registry.Add<LayoutElement>("LayoutElement");
    registry.Add<Rect>("Rect");
    registry.Add<Row>("Row");
    registry.Add<SafeArea>("SafeArea");
    registry.Add<ScrollView>("ScrollView");
    registry.Add<Slider>("Slider");
    registry.Add<Switch>("Switch");
    registry.Add<Text>("Text");
    registry.Add<Toggle>("Toggle");
    registry.Add<TweenAnimation>("TweenAnimation");
}
