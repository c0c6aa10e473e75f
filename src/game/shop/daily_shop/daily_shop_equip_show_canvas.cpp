/*
 * Presents a tool on the stand with an effect, and offers to use it at once if it beats the
 * present one. ShowCanvas sets the ground's diff mode and takes an effect object from the cache;
 * OnClosed gives up both. Either button closes the window and runs the waiting action, and the use
 * button then hands the tool to ToolChoice.
 */
#include "game/shop/daily_shop/daily_shop_equip_show_canvas.h"

#include "engine/ui/widgets/button_face.h"
#include "game/battle/battle_instance_manager.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/equip/tool_choice.h"
#include "game/shop/boxes/equip_box_result_canvas.h"

void DailyShopEquipShowCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    fields.Add<&DailyShopEquipShowCanvas::equipStatusInfo, &DailyShopEquipShowCanvas::effectPrefab,
               &DailyShopEquipShowCanvas::useObject, &DailyShopEquipShowCanvas::doneFace,
               &DailyShopEquipShowCanvas::OnClickConfirmButton, &DailyShopEquipShowCanvas::OnClickUseButton>();
}

void DailyShopEquipShowCanvas::ShowCanvas(const EquipDataPtr& equipData, Action okAction) {
    _okAction = std::move(okAction);
    _equipData = equipData;
    // Without a tool the ground and the status stay untouched, and the use button is hidden below.
    if (equipData) {
        EquipInfoGround::instance().ChangeDiffMode(*equipData);
        equipStatusInfo->RefreshInfo(equipData, false);
    }
    const bool isBetter = equipData && EquipBoxResultCanvas::IsBetter(equipData);
    useObject->SetActive(isBetter);
    doneFace->flat = isBetter;
    // ShowCanvas may come again before the window has closed; the earlier effect is switched off
    // before its reference is replaced.
    if (_effectObject) _effectObject->SetActive(false);
    _effectObject = BattleInstanceManager::instance().GetCachedObject(effectPrefab, rootOffsetPosition, kNoRotation);
    if (TimeSpacePortal::Exists()) TimeSpacePortal::instance().RefreshAlarmObject();
    if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().RefreshAlarmObjectList();
}

void DailyShopEquipShowCanvas::OnClosed() {
    if (_effectObject) _effectObject->SetActive(false);
    if (EquipInfoGround::Exists() && EquipInfoGround::instance().diffMode())
        EquipInfoGround::instance().RestoreDiffMode();
    EquipShowCanvasBase::OnClosed();
}

void DailyShopEquipShowCanvas::OnClickConfirmButton() {
    object().SetActive(false);
    if (_okAction) std::exchange(_okAction, {})();
}

void DailyShopEquipShowCanvas::OnClickUseButton() {
    // Close and follow-up action come first, then the tool is taken, so whatever the action opens
    // is there before ToolChoice begins.
    OnClickConfirmButton();
    ToolChoice::TakeBought(_equipData);
}
