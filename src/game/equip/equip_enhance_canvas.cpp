/*
 * Raises the level of a tool in one of two ways, chosen by transferSwitch: sharpening it with
 * several materials, or taking over the level of a single one. RefreshInfo stores the tool and
 * runs the handler of the present way, which fills the grid, the words and the button. A change of
 * materials leads to OnChangedMaterial, which works out the price and the gain. The price is kept
 * in _price, where 0 means that nothing is picked, and the click on the button starts from it.
 */
#include "game/equip/equip_enhance_canvas.h"

#include <algorithm>
#include <cmath>

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/auto_select_canvas.h"
#include "game/equip/equip_enhance_confirm_canvas.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_pick.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/equip_transfer_confirm_canvas.h"
#include "game/equip/growth_window.h"
#include "game/equip/leader_score.h"
#include "game/equip/material_warning.h"
#include "game/showcase/switch_refusal.h"

namespace {

int Constant(const char* id) {
    return TableDataManager::instance().GetGlobalConstantInt(id);
}

}  // namespace

void EquipEnhanceCanvas::Describe(Fields& fields) {
    using E = EquipEnhanceCanvas;
    fields.Add<&E::equipStatusInfo, &E::whatItDoesText, &E::transferSwitch, &E::transferNameText, &E::autoSelectButton,
               &E::priceButton, &E::priceNameText, &E::maxButtonText, &E::OnSwitchOnTransfer, &E::OnSwitchOffTransfer,
               &E::OnClickAutoSelect, &E::OnClickPriceButton>();
}

// The limit that holds for the account at present; the end of the game is the constant
// MaxEquipLevel, asked for separately.
bool EquipEnhanceCanvas::IsAtLimit() const {
    return _equipData->enhanceLevel >= TimeSpaceData::instance().maxEnhanceLevel();
}

bool EquipEnhanceCanvas::CanReceiveTransfer() const {
    return _equipData->enhanceLevel <= Constant("ReceiveTransferMaxEnhance");
}

// ---- Showing a tool

void EquipEnhanceCanvas::OnEnabled() {
    // Only a restored window may keep the switch on, and only where the tool can receive a
    // transfer. Otherwise the window opens with sharpening.
    if (_restore && transferSwitch->isOn) {
        if (CanReceiveTransfer()) return;
        ShowToast("EquipUI_TransferOff");
    }
    if (transferSwitch->isOn) transferSwitch->Flip();
}

void EquipEnhanceCanvas::RestoreInfo(const EquipDataPtr& equipData) {
    // Has to be set before the object is switched on, because OnEnabled reads it. It is taken back
    // at the end so that the next plain opening starts with sharpening.
    _restore = true;
    object().SetActive(true);
    RefreshInfo(equipData);
    _restore = false;
}

void EquipEnhanceCanvas::RefreshInfo(const EquipDataPtr& equipData) {
    _equipData = equipData;
    equipStatusInfo->RefreshInfo(equipData, false);
    // The handlers are called directly, since the switch itself doesn't move when another tool is
    // shown.
    transferSwitch->isOn ? OnSwitchOnTransfer() : OnSwitchOffTransfer();
}

// ---- The two ways

void EquipEnhanceCanvas::OnSwitchOnTransfer() {
    if (!CanReceiveTransfer()) {
        ToastCanvas::instance().ShowToast(
            GetString("EquipUI_LimitTransferReceive", Constant("ReceiveTransferMaxEnhance")));
        // Leaves before the words, the grid and the price are changed, so those of sharpening
        // stay.
        return RefuseSwitch(transferSwitch);
    }
    SetLocalizedText(whatItDoesText, GetString("EquipUI_WhatTakeOverDoes"));
    SetLocalizedText(transferNameText, GetString("EquipUI_TransferEnhanceOn"));
    SetLocalizedText(priceNameText, GetString("EquipUI_TransferEnhanceOn"));
    // Taking over uses one selected tool, so there is nothing to pick by grade.
    autoSelectButton->SetActive(false);
    EquipInfoGrowthCanvas::instance().RefreshGrid(EquipInfoGrowthCanvas::Transfer, false);
    // Sets the price back to 0 until a material is picked from the new grid.
    RefreshButton(false);
}

void EquipEnhanceCanvas::OnSwitchOffTransfer() {
    SetLocalizedText(transferNameText, GetString("EquipUI_TransferEnhanceOff"));
    SetLocalizedText(priceNameText, GetString("EquipUI_Sharpen"));
    // This can run before there is a tool, so the limit is asked for only when one is set, and the
    // rest is left for RefreshInfo.
    autoSelectButton->SetActive(!_equipData || !IsAtLimit());
    if (!_equipData) return;
    EquipInfoGrowthCanvas::instance().RefreshGrid(EquipInfoGrowthCanvas::Enhance, false,
                                                  IsAtLimit() ? LimitText() : "");
    // Comes after the grid is refreshed, because TellChance reads the materials from it.
    SetLocalizedText(whatItDoesText, IsAtLimit() ? "" : TellChance());
    RefreshButton(IsAtLimit());
}

void EquipEnhanceCanvas::OnClickAutoSelect() {
    // The first opening chooses the grades below that of the tool.
    AutoSelectCanvas::Open(EquipInfoGrowthCanvas::instance().pick, _equipData->cachedEquipTableData()->grade);
}

// ---- Materials and their price

void EquipEnhanceCanvas::ShowPrice(int price, const std::string& gain) {
    _price = price;
    priceButton->Show(CurrencyData::Gold, price, price == 0);
    priceButton->ShowGain(gain);
}

void EquipEnhanceCanvas::RefreshButton(bool showMaxButton) {
    // Below the limit the button starts at price 0, and OnChangedMaterial fills it in later.
    if (!showMaxButton) return ShowPrice(0);
    priceButton->ShowMax();
    const bool isEndOfGame = _equipData->enhanceLevel >= Constant("MaxEquipLevel");
    SetLocalizedText(maxButtonText,
                     GetString(isEndOfGame ? "EquipUI_MaxReachedEnhance" : "EquipUI_LimitReachedEnhance"));
}

// Refuses a material whose transfer would leave the level where it is, such as a result of 5 for a
// tool at level 5. For sharpening it accepts every material.
bool EquipEnhanceCanvas::CanUse(const EquipDataPtr& material) const {
    const bool bringsNothing = transferSwitch->isOn && EquipTransferConfirmCanvas::GetTransferResult(
                                                           *_equipData, *material) == _equipData->enhanceLevel;
    if (bringsNothing) ShowToast("EquipUI_InsufficientMaterial");
    return !bringsNothing;
}

/// How likely the spare tools sharpen it, from the worst to the best of them.
std::string EquipEnhanceCanvas::TellChance() const {
    // The bounds start at the wrong ends, so the first material sets both. Chances of 0.3 and 0.5
    // give 30 and 50 and are told as a range. With no material, or when all chances round to 0,
    // most stays 0 and the general words appear.
    int least = 100, most = 0;
    for (const EquipDataPtr& material : EquipInfoGrowthCanvas::instance().pick->grid->items()) {
        const int chance = int(std::lround(100 * ChanceToEnhance(*_equipData, *material)));
        least = std::min(least, chance);
        most = std::max(most, chance);
    }
    if (most == 0) return GetString("EquipUI_WhatSharpenDoes");
    return least == most ? GetString("EquipUI_SharpenChance", most) : GetString("EquipUI_SharpenChances", least, most);
}

/// What the picked materials bring: passing on is certain, sharpening needs luck.
std::string EquipEnhanceCanvas::GetGain() const {
    const EquipInfoGrowthCanvas& growth = EquipInfoGrowthCanvas::instance();
    if (!transferSwitch->isOn) {
        // An expected value over all picked materials, as the roll is still to come.
        const float points = ExpectedEnhanceGain(*_equipData, growth.listMultiSelectEquipData());
        return LeaderGrowthBySharpening(*_equipData, points).TellAboutAttack();
    }
    // Needs a selected tool, as the pointer is followed unchecked. OnChangedMaterial sees to that:
    // without one the price is 0 and this isn't called.
    const int level = EquipTransferConfirmCanvas::GetTransferResult(*_equipData, *growth.selectedEquipData());
    // The level is tried out on a copy, whose status has to be worked out anew before its main
    // value is compared with that of the tool.
    EquipData then = *_equipData;
    then.enhanceLevel = level;
    then.RefreshCachedStatus();
    return LeaderGrowthBySharpening(*_equipData, StatusBase::GetDisplayAttack(then.mainStatusValue) -
                                                     StatusBase::GetDisplayAttack(_equipData->mainStatusValue))
        .TellAttack();
}

void EquipEnhanceCanvas::OnChangedMaterial() {
    // At the limit the button shows its limit text, which a price would overwrite.
    if (!transferSwitch->isOn && IsAtLimit()) return;
    const EquipInfoGrowthCanvas& growth = EquipInfoGrowthCanvas::instance();
    // Sharpening is priced by all picked materials; taking over has one price for the tool, due
    // once a material is selected.
    const int price = !transferSwitch->isOn        ? GetEnhancePrice(*_equipData, growth.listMultiSelectEquipData())
                      : growth.selectedEquipData() ? PricesOf(*_equipData).transferGold
                                                   : 0;
    ShowPrice(price, price > 0 ? GetGain() : "");
}

std::string EquipEnhanceCanvas::LimitText() const {
    // At the end of the game there is no next limit to name; before that, the chapter and level
    // tell what raises it.
    if (_equipData->enhanceLevel >= Constant("MaxEquipLevel")) return GetString("EquipUI_MaxReachEnhanceToast");
    int chapter = 0, level = 0;
    TimeSpaceData::instance().GetNextEnhanceLimitInfo(chapter, level);
    return GetString("EquipUI_LimitReachEnhanceToast", GetChapterNumber(chapter), level);
}

void EquipEnhanceCanvas::OnClickPriceButton() {
    // The price and the tool are copied, so the window that opens later works with those of this
    // click even if the panel has moved on.
    const int price = _price;
    // The limit is checked first because no price is worked out for sharpening there, and the
    // click would otherwise ask for materials.
    if (IsAtLimit()) return ToastCanvas::instance().ShowToast(LimitText());
    if (price == 0) return ShowToast("EquipUI_SelectMaterial");
    if (!CheckCurrency(CurrencyData::Gold, price)) return;
    const EquipDataPtr item = _equipData;
    if (transferSwitch->isOn)
        return OpenGrowthWindow("EquipTransferConfirmCanvas", "",
                                [=] { EquipTransferConfirmCanvas::instance().ShowCanvas(item, price); });
    OpenGrowthWindow("EquipEnhanceConfirmCanvas",
                     CheckEnhanceAlert(*item, EquipInfoGrowthCanvas::instance().listMultiSelectEquipData()),
                     [=] { EquipEnhanceConfirmCanvas::instance().ShowCanvas(item, price); });
}
