#include "game/shop/components.h"

#include "game/account/account_news.h"
#include "game/basics/dialogs/messages.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_data.h"

void HearNewsInShop() {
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
    AccountNews::dailyShopSlotUnlocked.Add([] { ++DailyShopData::instance().unlockLevel; });
    AccountNews::dailyFreeItemTaken.Add(
        [](const std::string& date) { DailyShopData::instance().OnRecvDailyFreeItemInfo(date); });
}
