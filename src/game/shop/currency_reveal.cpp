/*
 * Shows currency that has been granted already: a box spills it out, then a result window names
 * the amounts.
 */
#include "game/shop/currency_reveal.h"

#include "game/account/wallet/currency_small_info.h"
#include "game/drops/drop_manager.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"

void RevealCurrency(const CurrencyReveal& reveal, Action shown) {
    // The callback runs when the box is done, perhaps long after this call. It therefore captures
    // by value, which copies the whole reveal and not just the reference.
    RandomBoxScreenCanvas::Reveal(
        reveal.boxType, DropProcessor::DropReward(reveal.dropId, reveal.range),
        [=] {
            DropManager::instance().ClearLobbyDropInfo();
            RefreshShopWallet();
            CurrencyBoxResultCanvas::Show(reveal.gold, reveal.dia, reveal.returnScroll, reveal.includesFirstDay,
                                          reveal.claim);
        },
        std::move(shown));
}

void RefreshShopWallet() {
    // Also called where no shop exists; there is then no wallet to redraw.
    if (CashShopCanvas::Exists()) CashShopCanvas::instance().currencySmallInfo->RefreshInfo();
}
