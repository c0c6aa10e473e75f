/*
 * Asks the player to confirm the purchase of one tool from the daily shop. ShowCanvas keeps a copy
 * of the offer, and the buttons work from that copy, so it has to run before either of them. The
 * detail button hides this canvas and opens another, which hands control back when it is done; the
 * ok button checks the currency and sends the request, whose reply closes the canvas and presents
 * the tool. Since the offer can go stale behind the details, it is compared with the current one
 * before the canvas returns.
 */
#include "game/rewards/daily_shop/daily_shop_equip_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/actor_status.h"
#include "game/rewards/daily_shop/daily_shop_equip_detail_canvas.h"
#include "game/rewards/daily_shop/daily_shop_equip_show_canvas.h"
#include "game/rewards/daily_shop/daily_shop_list_item.h"
#include "game/rewards/shop/currency_reveal.h"
#include "game/screens/equip/equip_list_status_info.h"
#include "game/screens/shared/spending.h"
#include "game/shell/addressable_asset_load_manager.h"
#include "game/shell/screens/ui_instance_manager.h"
#include "game/shell/table_data_manager.h"
#include "game/shell/text/text_extension.h"
#include "game/shell/text/ui_string.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/time_space_data.h"

void DailyShopEquipConfirmCanvas::Describe(Fields& fields) {
    fields("dailyListItem", &DailyShopEquipConfirmCanvas::dailyListItem);
    fields("gradeText", &DailyShopEquipConfirmCanvas::gradeText);
    fields("attackText", &DailyShopEquipConfirmCanvas::attackText);
    fields("materialSmallStatusInfo", &DailyShopEquipConfirmCanvas::materialSmallStatusInfo);
    fields("OnClickDetailButton", &DailyShopEquipConfirmCanvas::OnClickDetailButton);
    fields("OnClickOkButton", &DailyShopEquipConfirmCanvas::OnClickOkButton);
}

void DailyShopEquipConfirmCanvas::ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo) {
    _slotInfo = dailyShopSlotInfo;
    dailyListItem->RefreshInfo(&dailyShopSlotInfo);
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(_slotInfo.vl);
    // For an id that the table doesn't know, the list item is already refreshed, while the texts
    // and the comparison keep what they showed before.
    if (!row) return;
    SetLocalizedText(gradeText, GetString("GameUI_EquipGrade" + std::to_string(row->grade)));
    gradeText->color = EquipListStatusInfo::GetGradeDropObjectNameColor(row->grade);
    const auto attack = [](float value) { return FormatText("{0:N0}", {ActorStatus::GetDisplayAttack(value)}); };
    SetLocalizedText(attackText, GetString("GameUI_NumberRange", attack(row->min), attack(row->max)));
    // The tool worn in the same place is shown for comparison. With none the panel is hidden and
    // not refreshed, so it never gets a null.
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row->equipType);
    materialSmallStatusInfo->object().SetActive(worn != nullptr);
    if (worn) materialSmallStatusInfo->RefreshInfo(worn, false);
    AddressableAssetLoadManager::GetAddressableGameObject(row->prefabAddress, "Equip");
}

void DailyShopEquipConfirmCanvas::OnClickDetailButton() {
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(_slotInfo.vl);
    if (!row) return;
    // Hidden only in the callback, once the other canvas is there, so this one stays visible while
    // it loads.
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopEquipDetailCanvas", Bind([this, row] {
                                                      object().SetActive(false);
                                                      DailyShopEquipDetailCanvas::instance().ShowCanvas(
                                                          *row, Bind([this] { ReturnFromDetail(); }));
                                                  }));
}

/// Unless the day has turned meanwhile.
void DailyShopEquipConfirmCanvas::ReturnFromDetail() {
    const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(_slotInfo.sl);
    // All members are compared, not just the slot: the same tool at 250 instead of 300 is another
    // offer, and the canvas then stays closed.
    if (!offer || *offer != _slotInfo) return;
    object().SetActive(true);
    // Passes a copy because ShowCanvas assigns its argument to _slotInfo; given the member itself,
    // it would assign it to itself.
    ShowCanvas(DailyShopSlotInfo(_slotInfo));
}

void DailyShopEquipConfirmCanvas::OnClickOkButton() {
    const CurrencyData::eCurrencyType currency = _slotInfo.currencyType();
    if (!CheckCurrency(currency, _slotInfo.pr)) return;
    // The price goes into the amount of its own currency and the other stays 0: 80 diamonds are
    // sent as 80 and 0, 5000 gold as 0 and 5000.
    PlayFabApiManager::instance().RequestPurchaseDailyShopItem(
        _slotInfo.sl, _slotInfo.tp, _slotInfo.vl, "", currency == CurrencyData::Diamond ? _slotInfo.pr : 0,
        currency == CurrencyData::Gold ? _slotInfo.pr : 0,
        Bind([this](bool, const std::string&, const std::string& itmRet) { OnRecvPurchaseDailyShopItem(itmRet); }));
}

void DailyShopEquipConfirmCanvas::OnRecvPurchaseDailyShopItem(const std::string& itemGrantString) {
    RefreshShopWallet();
    object().SetActive(false);
    const EquipDataPtr item = TimeSpaceData::instance().OnRecvGrantEquip(itemGrantString, 1);
    if (!item) return;
    // Captures the item and not this canvas, which is hidden by now and has no further part in it.
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopEquipShowCanvas", [item] { DailyShopEquipShowCanvas::instance().ShowCanvas(item, {}); });
}
