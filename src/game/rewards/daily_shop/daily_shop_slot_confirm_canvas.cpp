/*
 * Sells the next extension of the daily shop for diamonds. Texts and price come from one lookup by
 * the unlock level in DailyShopData, made when the window opens and again when the player
 * confirms. The purchase goes through PlayFabApiManager, and its callback refreshes the wallet and
 * the shop before it closes the window.
 */
#include "game/rewards/daily_shop/daily_shop_slot_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/battle_instance_manager.h"
#include "game/rewards/daily_shop/daily_shop_data.h"
#include "game/rewards/shop/cash_shop_canvas.h"
#include "game/rewards/shop/currency_reveal.h"
#include "game/screens/shared/messages.h"
#include "game/screens/shared/spending.h"
#include "game/shell/text/text_extension.h"
#include "game/shell/text/ui_string.h"
#include "game/shell/widgets/price_button.h"
#include "game/state/play_fab_api_manager.h"

ShopSlotUnlock ShopSlotUnlock::Next() {
    static constexpr std::pair<const char*, const char*> kLevels[] = {
        {"ShopUIName_ExtendPeriodicFirst", "ExtendPeriodShopOne"},
        {"ShopUIName_ExtendPeriodicSecond", "ExtendPeriodShopTwo"},
        {"ShopUIName_ExtendPeriodicThird", "ExtendPeriodShopThree"}};
    // The stored unlock level picks the row, so it must be 0, 1 or 2. Level 1, for example, gives
    // the text ids ShopUIName_ExtendPeriodicSecondSub and ShopUIName_ExtendPeriodicSecondMore,
    // with the global constant ExtendPeriodShopTwo as the price.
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
    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
    // The window is closed by the callback and not here, so it stays open while the request is
    // under way.
    PlayFabApiManager::instance().RequestPurchaseDailyShopSlot(price, Bind([this] {
                                                                   RefreshShopWallet();
                                                                   CashShopCanvas::instance().RefreshDailyShopInfo();
                                                                   ShowToast("ShopUIName_ExtendComplete");
                                                                   object().SetActive(false);
                                                               }));
}
