/*
 * Enters the component types of the interface in a ComponentRegistry. The bases Graphic and
 * CanvasPart are left out: they serve to derive from, and Graphic cannot even be created because
 * its Refresh is pure virtual. Nothing here depends on what an earlier line returned.
 */
#include "engine/ui/components.h"

#include "engine/core/registration.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/events/comes_unasked.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/layout/fit_list.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/layout/spread_height.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"
#include "engine/ui/widgets/tween_animation.h"

// A new component needs its header above and a line here, in alphabetical order like the others.
void AddUiComponents(ComponentRegistry& registry) {
    registry.Add<Button>();
    registry.Add<ButtonFace>();
    registry.Add<Canvas>();
    registry.Add<CanvasGroup>();
    registry.Add<ClipArea>();
    registry.Add<Column>();
    registry.Add<ComesUnasked>();
    registry.Add<EnergyBar>();
    registry.Add<FitList>();
    registry.Add<FitText>();
    registry.Add<Gradient>();
    // Grayscale has no fields of its own, yet it is entered like the rest, since being present and
    // enabled is all that GraphicList looks for.
    registry.Add<Grayscale>();
    registry.Add<Grid>();
    registry.Add<Image>();
    registry.Add<InputField>();
    registry.Add<LayoutElement>();
    registry.Add<Rect>();
    registry.Add<Row>();
    registry.Add<ScrollView>();
    registry.Add<Slider>();
    registry.Add<SpreadHeight>();
    registry.Add<Switch>();
    registry.Add<Text>();
    registry.Add<Toggle>();
    registry.Add<TweenAnimation>();
}
