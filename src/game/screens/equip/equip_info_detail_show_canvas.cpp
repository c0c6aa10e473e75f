/*
 * Shows the tool on the stand from close by and passes drags on to the ground, whose own turning
 * is off for as long as this canvas is enabled. Enabling pushes the canvas onto the stack and
 * disabling takes it off, so the two must stay a pair. Touches and drags are also reported to the
 * back button.
 */
#include "game/screens/equip/equip_info_detail_show_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/events/pointer_event.h"
#include "game/screens/equip/equip_info_ground.h"
#include "game/screens/equip/equip_list_canvas.h"
#include "game/screens/shared/sliding_back_button.h"
#include "game/shell/screens/stack_canvas.h"

namespace {

constexpr float kReturnSeconds = 0.28f;

}  // namespace

void EquipInfoDetailShowCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using E = EquipInfoDetailShowCanvas;
    fields("backButton", &E::backButton)("OnClickBackButton", &E::OnClickBackButton);
    fields("OnPointerDown", &E::OnPointerDown)("OnDragRect", &E::OnDragRect);
}

void EquipInfoDetailShowCanvas::OnEnabled() {
    CenterOn();
    EquipInfoGround::instance().EnableRotationTweenAnimation(false);
    StackCanvas::Push(object());
}

void EquipInfoDetailShowCanvas::OnDisabled() {
    // The ground may already be gone when this canvas is disabled; the pop below has to happen all
    // the same.
    if (EquipInfoGround::Exists()) {
        EquipInfoGround& ground = EquipInfoGround::instance();
        ground.EnableRotationTweenAnimation(true);
        // Other screens that show tools restore the stand themselves when they close.
        if (EquipListCanvas::Exists() && StackCanvas::IsInStack(Ref<SceneObject>(EquipListCanvas::instance().object())))
            ground.RestoreDiffMode();
    }
    StackCanvas::Pop(object());
}

void EquipInfoDetailShowCanvas::OnClickBackButton() {
    // If `Press` returns false, the canvas stays open.
    if (backButton->Press()) Hide(kReturnSeconds);
}

void EquipInfoDetailShowCanvas::OnPointerDown(const PointerEvent&) {
    backButton->OnInput();
}

void EquipInfoDetailShowCanvas::OnDragRect(const PointerEvent& event) {
    backButton->OnInput();
    EquipInfoGround::instance().OnDragRect(event);
}
