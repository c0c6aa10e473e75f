/*
 * Spills a currency reward from a box and then shows its result window, with the shop's wallet
 * brought up to date in between.
 */
#include "game/rewards/shop/currency_reveal.h"

#include "game/rewards/boxes/currency_box_result_canvas.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/shop/cash_shop_canvas.h"
#include "game/shell/dialogs/currency_small_info.h"

void RevealCurrency(const CurrencyReveal& reveal, Action shown) {
    RandomBoxScreenCanvas::Reveal(
        reveal.boxType, DropProcessor::DropReward(reveal.dropId, reveal.range),
        [=] {
            // Runs after RevealCurrency has returned, so the lambda holds its own copy of reveal.
            DropManager::instance().ClearLobbyDropInfo();
            RefreshShopWallet();
            CurrencyBoxResultCanvas::Show(reveal.gold, reveal.dia, reveal.returnScroll, reveal.includesFirstDay,
                                          reveal.claim);
        },
        std::move(shown));
}

void RefreshShopWallet() {
    // Without a shop there is nothing to refresh.
    if (CashShopCanvas::Exists()) CashShopCanvas::instance().currencySmallInfo->RefreshInfo();
}
