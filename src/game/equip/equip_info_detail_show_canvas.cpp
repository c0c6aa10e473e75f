/*
 * Lets the player turn the tool on the stand by dragging. The stand's own rotation rests while
 * this screen is open and resumes when it closes.
 */
#include "game/equip/equip_info_detail_show_canvas.h"

#include "engine/core/scene_object.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_list_canvas.h"

void EquipInfoDetailShowCanvas::OnEnabled() {
    EquipInfoGround::instance().EnableRotationTweenAnimation(false);
    CloseViewCanvasBase::OnEnabled();
}

void EquipInfoDetailShowCanvas::OnDisabled() {
    // The stand may be gone before this screen is, and asking for its instance would then be too
    // late.
    if (EquipInfoGround::Exists()) {
        EquipInfoGround& ground = EquipInfoGround::instance();
        ground.EnableRotationTweenAnimation(true);
        // Other screens that show tools restore the stand themselves when they close.
        if (EquipListCanvas::Exists() && StackCanvas::IsInStack(Ref<SceneObject>(EquipListCanvas::instance().object())))
            ground.RestoreDiffMode();
    }
    CloseViewCanvasBase::OnDisabled();
}

void EquipInfoDetailShowCanvas::Turn(const PointerEvent& event) {
    EquipInfoGround::instance().OnDragRect(event);
}
