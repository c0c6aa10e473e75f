/*
 * Lets the player choose the main value or an option of a tool and either improve it or, for an
 * option, exchange it at the cost of materials. The chosen row and the switch together decide
 * which of the two is meant, and IsTransmuting gives the answer. When that changes,
 * RefreshMaterials has EquipInfoGrowthCanvas list what fits and sets the price back;
 * OnChangedMaterial works out price and gain from what is picked there. OnClickPriceButton checks
 * both and opens the window that confirms.
 */
#include "game/equip/equip_option_canvas.h"

#include "data/equip_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_amplify_main_confirm_canvas.h"
#include "game/equip/equip_amplify_random_confirm_canvas.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/equip_text.h"
#include "game/equip/equip_transmute_confirm_canvas.h"
#include "game/equip/growth_window.h"
#include "game/equip/material_warning.h"
#include "game/showcase/switch_refusal.h"

namespace {

constexpr float kMarkerSpeed = 11;
constexpr float kSnap = 0.5f;  // pixels

}  // namespace

void EquipOptionCanvas::Describe(Fields& fields) {
    using E = EquipOptionCanvas;
    fields.Add<&E::equipStatusInfo, &E::mainMinText, &E::mainMaxText, &E::mainRectTransform,
               &E::optionRectTransformList, &E::selectImageRectTransform, &E::switchRootObject, &E::transmuteSwitch,
               &E::transmuteNameText, &E::transmuteRemainCountText, &E::transmuteRemainCountValueText, &E::priceButton,
               &E::priceNameText, &E::OnClickMainStatusRect, &E::OnClickRandomOptionRect, &E::OnSwitchOnTransmute,
               &E::OnSwitchOffTransmute, &E::OnClickPriceButton>();
}

bool EquipOptionCanvas::IsAtMaximum(int row) const {
    // kMainRow must be a row for which GetOption returns null, since null stands for the main
    // value here and in GetGain.
    const EquipData::RandomOptionInfo* option = _equipData->GetOption(row);
    return (option ? option->GetRandomStatusRatio() : _equipData->GetMainStatusRatio()) >= 1;
}

bool EquipOptionCanvas::IsTransmuting() const {
    return _row != kMainRow && transmuteSwitch->isOn;
}

// ---- Showing a tool

void EquipOptionCanvas::OnEnabled() {
    if (!_restore && transmuteSwitch->isOn) transmuteSwitch->Flip();
}

void EquipOptionCanvas::RestoreInfo(const EquipDataPtr& equipData) {
    // Set before the activation, because OnEnabled would otherwise switch the exchange off, and
    // kept until RefreshInfo is done so that the row stays chosen as well.
    _restore = true;
    object().SetActive(true);
    RefreshInfo(equipData);
    _restore = false;
}

void EquipOptionCanvas::RefreshInfo(const EquipDataPtr& equipData) {
    _equipData = equipData;
    equipStatusInfo->RefreshInfo(equipData, false);
    mainMinText->text = StatusText(eActorStatus::Attack, equipData->GetMainStatusValueMin());
    mainMaxText->text = StatusText(eActorStatus::Attack, equipData->GetMainStatusValueMax());
    // The last exchange may just have been used. Flip leads to OnSwitchOffTransmute, which
    // refreshes count and materials, so the rest is skipped.
    if (_restore && IsTransmuting() && equipData->transmuteRemainCount <= 0) {
        ShowToast("EquipUI_TransmuteOff");
        return transmuteSwitch->Flip();
    }
    if (!_restore) ShowRow(FindFirstRow());
    ShowRemainCount(transmuteSwitch->isOn);
    RefreshMaterials(IsTransmuting());
}

/// The first option that can still become better, then the main value.
int EquipOptionCanvas::FindFirstRow() const {
    for (int i = 0; i < _equipData->optionCount(); ++i)
        if (!IsAtMaximum(i)) return i;
    // With all options full but the main value not, this gives the main value; with that full too
    // it gives option 0, where an exchange may still be possible. A tool without options stays on
    // the main value.
    return IsAtMaximum(kMainRow) && _equipData->optionCount() > 0 ? 0 : kMainRow;
}

// ---- Rows

void EquipOptionCanvas::SelectRow(int row) {
    if (row == _row) return;
    // Asked before ShowRow, because the answer depends on _row.
    const bool wasTransmuting = IsTransmuting();
    const bool bothOptions = row != kMainRow && _row != kMainRow;
    // Picked materials stay valid if the old and the new row take the same kind: three picked for
    // option 0 are kept for option 1 when exchanging, or when neither is full. OnChangedMaterial
    // then only works out price and gain anew.
    const bool keepsMaterials = bothOptions && (wasTransmuting || (!IsAtMaximum(row) && !IsAtMaximum(_row)));
    ShowRow(row);
    keepsMaterials ? OnChangedMaterial() : RefreshMaterials(IsTransmuting());
}

void EquipOptionCanvas::ShowRow(int row) {
    _row = row;
    switchRootObject->SetActive(row != kMainRow);
}

void EquipOptionCanvas::OnLateUpdate() {
    const Rect& wanted = _row == kMainRow ? *mainRectTransform : *optionRectTransformList[std::size_t(_row)];
    Rect& marker = *selectImageRectTransform;
    const Vec3 place = marker.transform().position(), way = wanted.transform().position() - place;
    if (way == Vec3(0) && marker.size() == wanted.size()) return;
    // Covering a share of the way would only ever approach the goal, so the last half pixel is
    // done in one step; after that the test above can end the work. If only the size differs, the
    // way is 0 and the size jumps.
    const float step = Length(way) < kSnap ? 1 : Time::delta() * kMarkerSpeed;
    marker.SetSize(Lerp(marker.size(), wanted.size(), step));
    marker.transform().SetPosition(Lerp(place, place + way, step));
}

// ---- Exchanging an option

void EquipOptionCanvas::OnSwitchOnTransmute() {
    if (_equipData->transmuteRemainCount <= 0) {
        ShowToast("EquipUI_LeftCountZero");
        return RefuseSwitch(transmuteSwitch);
    }
    ShowRemainCount(true);
    RefreshMaterials(true);
}

void EquipOptionCanvas::OnSwitchOffTransmute() {
    // OnEnabled can flip the switch before a tool has been set.
    if (!_equipData) return;
    ShowRemainCount(false);
    RefreshMaterials(false);
}

void EquipOptionCanvas::ShowRemainCount(bool transmute) {
    const std::string state = transmute ? "On" : "Off";
    SetLocalizedText(transmuteNameText, GetString("EquipUI_TransmuteOption" + state));
    SetLocalizedText(transmuteRemainCountText, GetString("EquipUI_LeftCount" + state));
    SetLocalizedText(transmuteRemainCountValueText,
                     GetString("EquipUI_LeftCountValue" + state, _equipData->transmuteRemainCount));
}

// ---- Materials and their price

void EquipOptionCanvas::ShowPrice(int price, const std::string& gain) {
    _price = price;
    priceButton->Show(CurrencyData::Gold, price, price == 0);
    priceButton->ShowGain(gain);
}

void EquipOptionCanvas::RefreshMaterials(bool transmute) {
    SetLocalizedText(priceNameText, GetString(transmute ? "EquipUI_TransmuteOptionOn" : "EquipUI_Improve"));
    const bool isMain = _row == kMainRow;
    // A full option can still be exchanged, so only improving counts as done.
    const bool isDone = !transmute && IsAtMaximum(_row);
    EquipInfoGrowthCanvas::instance().RefreshGrid(
        transmute ? EquipInfoGrowthCanvas::Transmute : EquipInfoGrowthCanvas::Amplify, isMain,
        isDone ? GetString("EquipUI_MaxReachAmplifyToast") : "");
    if (isDone)
        priceButton->ShowMax();
    else
        ShowPrice(0);
}

std::string EquipOptionCanvas::GetGain(int materialCount) const {
    if (materialCount == 0 || IsTransmuting()) return "";
    const EquipData::RandomOptionInfo* option = _equipData->GetOption(_row);
    const std::string gain =
        option ? StatusGainText(option->statusType, option->value, BestAmplifiedOption(*option, materialCount))
               : StatusGainText(eActorStatus::Attack, _equipData->mainStatusValue,
                                BestAmplifiedMain(*_equipData, materialCount));
    return GetString("EquipUI_ImproveGain", gain);
}

void EquipOptionCanvas::OnChangedMaterial() {
    if (!IsTransmuting() && IsAtMaximum(_row)) return;
    const InnerGradeTableData prices = PricesOf(*_equipData);
    const int count = int(EquipInfoGrowthCanvas::instance().listMultiSelectEquipData().size());
    // At an amplifyRandomGold of 200, three materials cost 600; with none picked the price is 0,
    // which OnClickPriceButton takes as nothing selected.
    const int price = count * (IsTransmuting()    ? prices.transmuteRandomGold
                               : _row == kMainRow ? prices.amplifyMainGold
                                                  : prices.amplifyRandomGold);
    ShowPrice(price, GetGain(count));
}

void EquipOptionCanvas::OnClickPriceButton() {
    const int price = _price;
    // Has to come before the price is looked at: ShowMax leaves _price at its former value, which
    // may not be 0.
    if (!IsTransmuting() && IsAtMaximum(_row)) return ShowToast("EquipUI_MaxReachAmplifyToast");
    if (price == 0) return ShowToast("EquipUI_SelectMaterial");
    if (!CheckCurrency(CurrencyData::Gold, price)) return;

    // Copied, since the row and the price may change before the window opens and calls back.
    const EquipDataPtr item = _equipData;
    const int option = _row;
    const EquipInfoGrowthCanvas& growth = EquipInfoGrowthCanvas::instance();
    // The warning for an exchange looks at the one selected material, that for improving an option
    // at the whole list.
    if (option == kMainRow)
        OpenGrowthWindow("EquipAmplifyMainConfirmCanvas", "",
                         [=] { EquipAmplifyMainConfirmCanvas::instance().ShowCanvas(item, price); });
    else if (IsTransmuting())
        OpenGrowthWindow("EquipTransmuteConfirmCanvas", CheckTransmuteAlert(*item, growth.selectedEquipData()),
                         [=] { EquipTransmuteConfirmCanvas::instance().ShowCanvas(item, option, price); });
    else
        OpenGrowthWindow("EquipAmplifyRandomConfirmCanvas",
                         CheckAmplifyRandomAlert(*item, growth.listMultiSelectEquipData()),
                         [=] { EquipAmplifyRandomConfirmCanvas::instance().ShowCanvas(item, option, price); });
}
