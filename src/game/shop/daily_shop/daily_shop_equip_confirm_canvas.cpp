/*
 * Shows one tool of the daily shop with its price and carries out the purchase. ShowCanvas keeps
 * its own copy of the offer, and both the way back from the detail view and the press on the price
 * ask the shop whether that copy is still offered. A purchase that went out comes back through
 * OnRecvPurchaseDailyShopItem, which closes this window and presents the tool.
 */
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_equip_show_canvas.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

void DailyShopEquipConfirmCanvas::Describe(Fields& fields) {
    EquipOfferCanvas::Describe(fields);
    fields.Add<&DailyShopEquipConfirmCanvas::dailyListItem, &DailyShopEquipConfirmCanvas::OnClickOkButton>();
}

void DailyShopEquipConfirmCanvas::ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo) {
    _slotInfo = dailyShopSlotInfo;
    dailyListItem->RefreshInfo(&dailyShopSlotInfo);
    ShowEquip(_slotInfo.vl);
}

/// Unless the day has turned meanwhile.
void DailyShopEquipConfirmCanvas::ReturnFromDetail() {
    if (!DailyShopData::instance().IsOfferedNow(_slotInfo)) return;
    object().SetActive(true);
    // ShowCanvas takes a reference and writes to _slotInfo, so it gets a copy rather than the very
    // object it is about to assign.
    ShowCanvas(DailyShopSlotInfo(_slotInfo));
}

void DailyShopEquipConfirmCanvas::OnClickOkButton() {
    if (!DailyShopData::instance().IsOfferedNow(_slotInfo)) {
        object().SetActive(false);
        return ShowToast("GameUI_NewDay");
    }
    const CurrencyData::eCurrencyType currency = _slotInfo.currencyType();
    if (!CheckCurrency(currency, _slotInfo.pr)) return;
    // The price stands in one of the two amounts and the other is 0: an offer of 300 in gold sends
    // 0 diamonds and 300 gold.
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
    // The tool is captured by value, as the window opens later, when this function has long
    // returned.
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopEquipShowCanvas", [item] { DailyShopEquipShowCanvas::instance().ShowCanvas(item, {}); });
}
