#include "game/lobby/lobby_wallet.h"

#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/text/ui_string.h"

void LobbyWallet::Describe(Fields& fields) {
    fields.Add<&LobbyWallet::currencySmallInfo, &LobbyWallet::energyText>();
}

void LobbyWallet::OnUpdate() {
    const CurrencyData& wallet = CurrencyData::instance();
    const std::array<int, 4> now{wallet.energy, wallet.energyMax, wallet.gold, wallet.dia};
    if (std::exchange(_shown, now) == now) return;
    energyText->text = GetString("GameUI_SpacedFraction", wallet.energy, wallet.energyMax);
    currencySmallInfo->RefreshInfo();
}
