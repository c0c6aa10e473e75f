/*
 * Writes prices and takes a purchase from the tap through the store to the back end. BuyWithMoney
 * first makes sure of the network, then asks the store behind a waiting screen, and keeps the
 * receipt before it requests the credit.
 */
#include "game/shop/real_money.h"

#include "data/text_format.h"
#include "engine/device/device.h"
#include "engine/device/purchases.h"
#include "game/account/open_receipts.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wait_at_most.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/messages.h"
#include "game/battle/battle_instance_manager.h"

std::string MoneyText(float eng, int kor) {
    // Zeros at the end are dropped: 2.99 gives "$ 2.99", but 3 gives "$ 3".
    if (Device::LanguageCode() != "ko") return FormatText("$ {0:0.##}", {eng});
    return BattleInstanceManager::instance().GetCachedGlobalConstantString("KoreaWon") + FormatText("{0:N0}", {kor});
}

void BuyWithMoney(const std::string& productId, Action credited) {
    constexpr float kPatience = 60;
    if (Purchases::IsAsked(kPatience)) return;
    // The account is the one that tapped. If another is logged in when the answer comes, the
    // receipt is only kept.
    const auto answered = [credited, account = PlayFabApiManager::instance().playFabId](const PurchaseAnswer& answer) {
        using enum PurchaseAnswer::eKind;
        if (answer.kind == Bought) {
            // Wherever the player is by now: the next lobby sends what is kept.
            OpenReceipts::Keep({account, answer.product, answer.receipt});
            PlayFabApiManager& api = PlayFabApiManager::instance();
            if (CurrentScene::IsInLobby() && api.playFabId == account)
                api.RequestCreditProduct(answer.product, answer.receipt, credited);
        } else if (answer.kind != Cancelled) {
            ShowToast(answer.kind == NotForSale ? "ShopUI_NotForSale" : "ShopUI_PurchaseFailed");
        }
    };
    // Nobody shall pay while the back end cannot be reached.
    PlayFabApiManager::instance().RequestNetworkOnce(
        [=] {
            WaitingNetworkCanvas::Show(true);
            const auto isWaiting = WaitAtMost(kPatience, [=] {
                WaitingNetworkCanvas::Show(false);
                ShowToast("ShopUI_StoreSilent");
            });
            Purchases::Buy(productId, [=](const PurchaseAnswer& answer) {
                // After 60 seconds the waiting screen is already gone, but a late answer still
                // goes through, so a late payment is credited too.
                if (isWaiting()) WaitingNetworkCanvas::Show(false);
                answered(answer);
            });
        },
        {}, true);
}
