#include "game/shop/real_money.h"

#include "data/text_format.h"
#include "engine/device/device.h"
#include "engine/device/purchases.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/battle/battle_instance_manager.h"

std::string MoneyText(float eng, int kor) {
    if (Device::LanguageCode() != "ko") return FormatText("$ {0:0.##}", {eng});
    return BattleInstanceManager::instance().GetCachedGlobalConstantString("KoreaWon") + FormatText("{0:N0}", {kor});
}

void BuyWithMoney(const std::string& productId, Action credited) {
    // Nobody shall pay while the back end cannot be reached.
    PlayFabApiManager::instance().RequestNetworkOnce(
        [=] {
            Purchases::Buy(productId, [=](const PurchaseAnswer& answer) {
                using enum PurchaseAnswer::eKind;
                if (answer.kind == Bought)
                    PlayFabApiManager::instance().RequestCreditProduct(answer.product, answer.receipt, credited);
                else if (answer.kind != Cancelled)
                    ShowToast(answer.kind == NotForSale ? "ShopUI_NotForSale" : "ShopUI_PurchaseFailed");
            });
        },
        {}, true);
}
