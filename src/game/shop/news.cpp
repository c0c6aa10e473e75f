/*
 * Connects the shop to the rest of the game by filling hooks that other classes own. Some are
 * single functions that drops, price buttons and hero growth call to ask the shop something or to
 * open it; the others are AccountNews events that bring logins, new days and purchases to
 * DailyShopData. HearNewsInShop has to run before any of these can reach the shop.
 */
#include "game/shop/components.h"

#include <set>

#include "data/equip_rows.h"
#include "game/account/account_news.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/sure_hero.h"
#include "game/hero/growth_step.h"
#include "game/hero/practice_offer.h"
#include "game/shop/boxes/equip_reconstruct_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

/// The kinds of those that lie on today's shelves for Pearls, also of what he has bought.
std::set<int> FindKindsForPearls() {
    DailyShopData& shop = DailyShopData::instance();
    std::set<int> kinds;
    // The bound is included: ShopSlotMax is itself a shelf.
    for (int shelf = 0; shelf <= DailyShopData::ShopSlotMax; ++shelf) {
        const DailyShopSlotInfo* offer = shop.GetTodayShopData(shelf);
        if (!offer || offer->tp != "fe" || offer->currencyType() != CurrencyData::Diamond) continue;
        // An offer whose id is not in the equipment table is left out, and two offers of one kind
        // count once.
        if (const EquipTableData* item = TableDataManager::instance().FindEquipTableData(offer->vl))
            kinds.insert(item->equipType);
    }
    return kinds;
}

}  // namespace

void HearNewsInShop() {
    DropManager::findKindsForPearls = &FindKindsForPearls;
    PriceButton::lackForHero = &SureHero::PearlsLackingAfter;
    GrowthStep::priceOfMeeting = [](const std::string& actorId) {
        const DailyShopSlotInfo* offer = DailyShopListItem::FindMeeting(actorId);
        // 0 stands for "no meeting on offer".
        return offer ? offer->pr : 0;
    };
    GrowthStep::showMeeting = &CashShopCanvas::ShowForMeeting;
    PracticeOffer::find = &CashShopCanvas::FindPractice;
    PracticeOffer::show = &CashShopCanvas::ShowForPractice;
    AccountNews::autoEquipped.Add([](auto&&...) {
        // IsShown is asked first, so the canvas is only touched while it is open.
        if (EquipReconstructCanvas::IsShown()) EquipReconstructCanvas::instance().ShowSpareTools();
    });
    AccountNews::login.Add([](const Json& payload, bool) {
        DailyShopData::instance().OnRecvShopData(payload["TitleData"], payload["UserReadOnlyData"]);
    });
    AccountNews::newDay.Add([] {
        DailyShopData::instance().ResetDailyShopSlotPurchaseInfo();
        DailyShopData::instance().ResetDailyFreeItemInfo();
    });
    AccountNews::paidProductArrived.Add([] {
        ShowToast("ShopUI_PaidArrived");
        RefreshShopWallet();
    });
    AccountNews::dailyShopBought.Add(
        [](const std::string& date, int slotId) { DailyShopData::instance().OnRecvDailyShopSlotInfo(date, slotId); });
    // Counts up by one per event, so this listener must be added only once.
    AccountNews::dailyShopSlotUnlocked.Add([] { ++DailyShopData::instance().unlockLevel; });
    AccountNews::dailyFreeItemTaken.Add(
        [](const std::string& date) { DailyShopData::instance().OnRecvDailyFreeItemInfo(date); });
}
