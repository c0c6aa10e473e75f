/*
 * Fills a card with one tool and carries out its buttons. RefreshInfo stores the tool and whether
 * it is worn; RefreshLockInfo and RefreshStatus then redraw from these and need it to have run
 * first. Equipping, unequipping and locking are requested from PlayFabApiManager, whose callbacks
 * inform EquipListCanvas if it exists, while the detail and growth screens open through
 * OpenWithModel once the model has been waited for.
 */
#include "game/equip/equip_list_status_info.h"

#include <cmath>

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/equip_option_row.h"
#include "game/equip/leader_score.h"
#include "game/equip/status_gauge.h"

namespace {

void ShowWhere(const Ref<SceneObject>& button, bool show) {
    if (button) button->SetActive(show);
}

}  // namespace

void EquipListStatusInfo::Describe(Fields& fields) {
    using E = EquipListStatusInfo;
    fields.Add<&E::gradeBackImage, &E::gradeText, &E::nameText, &E::equipListItem>();
    fields.Add<&E::mainStatusGauge, &E::optionRowList, &E::noOptionTextObject>();
    // Cards come in several layouts: what is added as optional may be missing and must be tested
    // before use, the rest is used untested.
    fields.AddOptional<&E::mainStatusText, &E::damageText, &E::useText>();
    fields.AddOptional<&E::detailShowButton, &E::lockButton, &E::unlockButton, &E::equipButtonObject,
                       &E::plainEquipButtonObject, &E::unequipButtonObject, &E::sharpenButton, &E::optionButton>();
    fields.Add<&E::OnClickDetailShowButton, &E::OnClickEquipButton, &E::OnClickUnequipButton, &E::OnClickEnhanceButton,
               &E::OnClickOptionButton, &E::OnClickUnlockButton, &E::OnClickLockButton, &E::OnClickCloseButton>();
}

void EquipListStatusInfo::RefreshInfo(const EquipDataPtr& equipData, bool equipped) {
    _equipped = equipped;
    _equipData = equipData;
    const EquipTableData& row = *equipData->cachedEquipTableData();
    gradeBackImage->color = GetGradeTitleBarColor(row.grade);
    SetLocalizedText(gradeText, GetString("GameUI_EquipGrade" + std::to_string(row.grade)));
    SetLocalizedText(nameText, GetString(row.nameId));
    if (useText) SetLocalizedText(useText, GetString(row.joinsInWith.empty() ? "EquipUI_JoinsNot" : row.joinsInWith));
    ShowWhere(detailShowButton, !equipped);
    ShowWhere(unequipButtonObject, equipped);
    if (optionButton) optionButton->object().SetActive(ContentsManager::IsKnown(ContentsManager::EquipOption));
    RefreshLockInfo();
    RefreshStatus();
}

void EquipListStatusInfo::RefreshLockInfo() {
    // The button shows the present state and a click reverses it: lockButton appears on a locked
    // tool, and OnClickLockButton passes false to SetLock.
    ShowWhere(lockButton, _equipData->isLock);
    ShowWhere(unlockButton, !_equipData->isLock);
}

void EquipListStatusInfo::RefreshStatus() {
    equipListItem->Initialize(_equipData);
    if (mainStatusText)
        mainStatusText->text = _equipData->GetMainStatusDisplayStringByEnhance(_equipData->enhanceLevel);
    if (damageText) damageText->text = FormatText("+{0:N0}%", {LeaderGrowthOverNone(_equipData).HitsHarder()});
    mainStatusGauge->Show(_equipData->GetMainStatusRatio());
    if (sharpenButton) sharpenButton->flat = _equipData->enhanceLevel >= TimeSpaceData::instance().maxEnhanceLevel();
    const std::vector<EquipData::RandomOptionInfo> powers = _equipData->SumPowers();
    // With four rows and two powers, rows 0 and 1 get theirs and rows 2 and 3 get null; powers
    // beyond the last row are not shown. The pointers reach into the local vector, so they are
    // good only until this method returns.
    for (std::size_t i = 0; i < optionRowList.size(); ++i)
        optionRowList[i]->Show(i < powers.size() ? &powers[i] : nullptr, true);
    noOptionTextObject->SetActive(powers.empty());
    ShowWhetherItHelps();
}

/// By how much both cards say: another figure on the button would compare with something else.
void EquipListStatusInfo::ShowWhetherItHelps() {
    // A card with plainEquipButtonObject must have equipButtonObject too, as that one is not
    // tested. Hitting equally hard counts as no better, so a figure of 0 shows the plain button.
    if (!plainEquipButtonObject) return;
    const bool isBetter = LeaderGrowthBy(_equipData).HitsHarder() > 0;
    equipButtonObject->SetActive(isBetter);
    plainEquipButtonObject->SetActive(!isBetter);
}

// ---- Buttons

/// The screen opens together with the model, or without it where that cannot be loaded.
Routine EquipListStatusInfo::OpenWithModel(std::string modelAddress, std::string canvasAddress, Action shown) {
    // The parameters are taken by value and the routine is static, so it can go on after the wait
    // even if the caller's strings or the card are gone.
    auto model = AddressableAssetLoadManager::GetAddressableGameObject(modelAddress);
    if (!model.IsDone()) {
        DelayedLoadingCanvas::Show(true);
        co_await model;
        DelayedLoadingCanvas::Show(false);
    }
    UIInstanceManager::instance().ShowCanvasAsync(canvasAddress, shown);
}

void EquipListStatusInfo::OnClickDetailShowButton() {
    // Held by the callback, because the card may show another tool by the time the screen is open.
    const EquipDataPtr item = _equipData;
    Scheduler::Run(OpenWithModel(item->cachedEquipTableData()->prefabAddress, "EquipInfoDetailCanvas",
                                 [item] { EquipInfoGround::instance().ChangeDiffMode(*item); }));
}

void EquipListStatusInfo::OpenGrowth(int menuIndex) {
    const EquipDataPtr item = _equipData;
    const bool equipped = _equipped;
    Scheduler::Run(OpenWithModel(item->cachedEquipTableData()->prefabAddress, "EquipInfoGrowthCanvas", [=] {
        // For a worn tool the stage is left as it is; another has to be brought onto it before its
        // growth page is filled.
        if (!equipped) EquipInfoGround::instance().ChangeDiffMode(*item);
        EquipInfoGrowthCanvas::instance().RefreshInfo(menuIndex, item);
    }));
}

void EquipListStatusInfo::OnClickOptionButton() {
    OpenGrowth(1);
}

void EquipListStatusInfo::OnClickEquipButton() {
    if (_equipped || !_equipData) return;
    PlayFabApiManager::instance().RequestEquip(_equipData, [item = _equipData] {
        // Tools with an empty joinsInWith, which RefreshInfo describes as not joining in, are
        // equipped but not passed to WornTools.
        if (const EquipTableData& row = *item->cachedEquipTableData(); !row.joinsInWith.empty())
            WornTools::Carry(row.equipType);
        if (EquipListCanvas::Exists()) EquipListCanvas::instance().OnEquip(item);
    });
}

void EquipListStatusInfo::OnClickUnequipButton() {
    if (!_equipped || !_equipData) return;
    PlayFabApiManager::instance().RequestUnequip(_equipData, [item = _equipData] {
        if (EquipListCanvas::Exists()) EquipListCanvas::instance().OnUnequip(item);
    });
}

void EquipListStatusInfo::SetLock(bool lock) {
    if (!_equipData) return;
    PlayFabApiManager::instance().RequestLockEquip(_equipData, lock, Bind([=, this] {
                                                       equipListItem->RefreshStatus();
                                                       // This reads isLock from the tool, so the request
                                                       // has to have stored the new state before it calls
                                                       // back.
                                                       RefreshLockInfo();
                                                       // The grid leaves worn tools out, so only a lock on
                                                       // another tool changes anything there.
                                                       if (!_equipped && EquipListCanvas::Exists())
                                                           EquipListCanvas::instance().RefreshSelectedItem();
                                                       ShowToast(lock ? "EquipUI_Locked" : "EquipUI_Unlocked");
                                                   }));
}

void EquipListStatusInfo::OnClickCloseButton() {
    // The canvas may be absent where the card is used elsewhere; the card then simply closes.
    if (EquipListCanvas::Exists())
        _equipped ? EquipListCanvas::instance().OnCloseEquippedStatusInfo()
                  : EquipListCanvas::instance().OnCloseDiffStatusInfo();
    object().SetActive(false);
}
