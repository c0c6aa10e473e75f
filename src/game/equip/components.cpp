/*
 * Registers the component classes of the equip screens, one call for each class.
 */
#include "game/equip/components.h"

#include "engine/core/registration.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/auto_select_canvas.h"
#include "game/equip/equip_amplify_main_confirm_canvas.h"
#include "game/equip/equip_amplify_random_confirm_canvas.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_enhance_canvas.h"
#include "game/equip/equip_enhance_confirm_canvas.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_info_detail_show_canvas.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_metal.h"
#include "game/equip/equip_option_canvas.h"
#include "game/equip/equip_option_row.h"
#include "game/equip/equip_pick.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/equip/equip_sell_ground.h"
#include "game/equip/equip_sort_button.h"
#include "game/equip/equip_transfer_confirm_canvas.h"
#include "game/equip/equip_transmute_confirm_canvas.h"
#include "game/equip/equip_type_button.h"
#include "game/equip/status_gauge.h"

// Add is given the class itself, so a new component needs its header above as well as a line here.
// The lines follow the alphabet of the class names, which makes a gap or a double easy to spot.
// EquipConfirmCanvasBase has no line because it is abstract; the windows built on it are
// registered under their own classes.
void AddEquipComponents(ComponentRegistry& registry) {
    registry.Add<AutoEquipResultCanvas>();
    registry.Add<AutoSelectCanvas>();
    registry.Add<EquipAmplifyMainConfirmCanvas>();
    registry.Add<EquipAmplifyRandomConfirmCanvas>();
    registry.Add<EquipCanvasListItem>();
    registry.Add<EquipEnhanceCanvas>();
    registry.Add<EquipEnhanceConfirmCanvas>();
    registry.Add<EquipGradeMark>();
    // This is the one entry with an order of its own; the others keep the default. Without it the
    // grid could be updated before the list's move of the same frame and lag behind it.
    registry.Add<EquipGrid>().LateOrder(10);  // after its list has moved
    registry.Add<EquipInfoDetailShowCanvas>();
    registry.Add<EquipInfoGround>();
    registry.Add<EquipInfoGrowthCanvas>();
    registry.Add<EquipListCanvas>();
    registry.Add<EquipListStatusInfo>();
    registry.Add<EquipMetal>();
    registry.Add<EquipOptionCanvas>();
    registry.Add<EquipOptionRow>();
    registry.Add<EquipPick>();
    registry.Add<EquipSellCanvas>();
    registry.Add<EquipSellGround>();
    registry.Add<EquipSortButton>();
    registry.Add<EquipTransferConfirmCanvas>();
    registry.Add<EquipTransmuteConfirmCanvas>();
    registry.Add<EquipTypeButton>();
    registry.Add<StatusGauge>();
}
