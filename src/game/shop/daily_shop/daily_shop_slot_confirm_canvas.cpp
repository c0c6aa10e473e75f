/*
 * Sells the next extra slot for Diamonds. Next() turns the shop's unlockLevel into two text ids
 * and a price; the window shows them when it is enabled and reads the price again on a click. The
 * callback of the purchase refreshes the wallet and the shop page, tells the player and hides the
 * window.
 */
#include "game/shop/daily_shop/daily_shop_slot_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_data.h"

ShopSlotUnlock ShopSlotUnlock::Next() {
    static constexpr std::pair<const char*, const char*> kLevels[] = {
        {"ShopUIName_ExtendPeriodicFirst", "ExtendPeriodShopOne"},
        {"ShopUIName_ExtendPeriodicSecond", "ExtendPeriodShopTwo"},
        {"ShopUIName_ExtendPeriodicThird", "ExtendPeriodShopThree"}};
    // The level is the index, so it must be 0, 1 or 2 here. Level 0 gives the ids
    // ShopUIName_ExtendPeriodicFirstSub and ShopUIName_ExtendPeriodicFirstMore, and the global
    // constant ExtendPeriodShopOne as the price.
    const auto& [text, price] = kLevels[DailyShopData::instance().unlockLevel];
    return {std::string(text) + "Sub", std::string(text) + "More",
            BattleInstanceManager::instance().GetCachedGlobalConstantInt(price)};
}

void DailyShopSlotConfirmCanvas::Describe(Fields& fields) {
    fields.Add<&DailyShopSlotConfirmCanvas::nameText, &DailyShopSlotConfirmCanvas::explanationText,
               &DailyShopSlotConfirmCanvas::priceButton, &DailyShopSlotConfirmCanvas::OnClickOkButton>();
}

void DailyShopSlotConfirmCanvas::OnEnabled() {
    const ShopSlotUnlock unlock = ShopSlotUnlock::Next();
    SetLocalizedText(nameText, GetString(unlock.nameId));
    SetLocalizedText(explanationText, GetString(unlock.explanationId));
    priceButton->Show(CurrencyData::Diamond, unlock.price);
}

void DailyShopSlotConfirmCanvas::OnClickOkButton() {
    const int price = ShopSlotUnlock::Next().price;
    // When this check fails, nothing is requested.
    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
    // The window is hidden in the callback and not at the click, so it stays up while the request
    // is under way.
    PlayFabApiManager::instance().RequestPurchaseDailyShopSlot(price, Bind([this] {
                                                                   RefreshShopWallet();
                                                                   CashShopCanvas::instance().RefreshDailyShopInfo();
                                                                   ShowToast("ShopUIName_ExtendComplete");
                                                                   object().SetActive(false);
                                                               }));
}
