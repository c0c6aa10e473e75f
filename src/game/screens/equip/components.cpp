/*
 * Registers the components of the equipment screens and subscribes to the news that tools were put
 * on automatically. When it comes, the altars of the changed slots are redrawn first, and then the
 * result canvas opens with the sums before and after. The news stands between the two sides, so
 * whoever raises it needs none of these screens.
 */
#include "game/screens/equip/components.h"

#include "engine/core/registration.h"
#include "game/lobby/time_space_altar.h"
#include "game/lobby/time_space_ground.h"
#include "game/screens/equip/auto_equip_result_canvas.h"
#include "game/screens/equip/auto_select_canvas.h"
#include "game/screens/equip/equip_amplify_main_confirm_canvas.h"
#include "game/screens/equip/equip_amplify_random_confirm_canvas.h"
#include "game/screens/equip/equip_canvas_list_item.h"
#include "game/screens/equip/equip_enhance_canvas.h"
#include "game/screens/equip/equip_enhance_confirm_canvas.h"
#include "game/screens/equip/equip_grade_mark.h"
#include "game/screens/equip/equip_grid.h"
#include "game/screens/equip/equip_info_detail_show_canvas.h"
#include "game/screens/equip/equip_info_ground.h"
#include "game/screens/equip/equip_info_growth_canvas.h"
#include "game/screens/equip/equip_list_canvas.h"
#include "game/screens/equip/equip_list_status_info.h"
#include "game/screens/equip/equip_metal.h"
#include "game/screens/equip/equip_option_canvas.h"
#include "game/screens/equip/equip_option_row.h"
#include "game/screens/equip/equip_pick.h"
#include "game/screens/equip/equip_prefab_info.h"
#include "game/screens/equip/equip_reconstruct_canvas.h"
#include "game/screens/equip/equip_reconstruct_ground.h"
#include "game/screens/equip/equip_sell_canvas.h"
#include "game/screens/equip/equip_sell_ground.h"
#include "game/screens/equip/equip_sort_button.h"
#include "game/screens/equip/equip_transfer_confirm_canvas.h"
#include "game/screens/equip/equip_transmute_confirm_canvas.h"
#include "game/screens/equip/equip_type_button.h"
#include "game/screens/equip/status_gauge.h"
#include "game/shell/screens/ui_instance_manager.h"
#include "game/state/account_news.h"

void AddEquipComponents(ComponentRegistry& registry) {
    registry.Add<AutoEquipResultCanvas>();
    registry.Add<AutoSelectCanvas>();
    registry.Add<EquipAmplifyMainConfirmCanvas>();
    registry.Add<EquipAmplifyRandomConfirmCanvas>();
    registry.Add<EquipCanvasListItem>();
    registry.Add<EquipEnhanceCanvas>();
    registry.Add<EquipEnhanceConfirmCanvas>();
    registry.Add<EquipGradeMark>();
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
    registry.Add<EquipPrefabInfo>();
    registry.Add<EquipReconstructCanvas>();
    registry.Add<EquipReconstructGround>();
    registry.Add<EquipSellCanvas>();
    registry.Add<EquipSellGround>();
    registry.Add<EquipSortButton>();
    registry.Add<EquipTransferConfirmCanvas>();
    registry.Add<EquipTransmuteConfirmCanvas>();
    registry.Add<EquipTypeButton>();
    registry.Add<StatusGauge>();

    // The handler outlives this call, so it captures nothing and looks the screens up when the
    // news arrives.
    AccountNews::autoEquipped.Add([](const std::vector<int>& slots, float sumPrevValue, float sumNextValue) {
        // The news can come while there is no ground; then only the canvas is shown. A slot is
        // used directly as an index: slots 0 and 3 redraw the first and the fourth altar, and `at`
        // throws for one outside the list.
        if (TimeSpaceGround::Exists())
            for (const int slot : slots)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        // The canvas is asked for its instance only inside the callback, when it is there. The two
        // sums are copied into it because the parameters are gone by then.
        UIInstanceManager::instance().ShowCanvasAsync(
            "AutoEquipResultCanvas", [=] { AutoEquipResultCanvas::instance().ShowInfo(sumPrevValue, sumNextValue); });
    });
}
