/*
 * Refreshes the display only in frames where gold or dia differs from the pair seen before;
 * std::exchange stores the new pair while returning the old one.
 */
#include "game/lobby/lobby_wallet.h"

#include "game/account/currency_data.h"
#include "game/account/wallet/currency_small_info.h"

void LobbyWallet::Describe(Fields& fields) {
    fields.Add<&LobbyWallet::currencySmallInfo>();
}

void LobbyWallet::OnUpdate() {
    const CurrencyData& wallet = CurrencyData::instance();
    const std::array<int, 2> now{wallet.gold, wallet.dia};
    if (std::exchange(_shown, now) != now) currencySmallInfo->RefreshInfo();
}
