#include "game/lobby/lobby_wallet.h"

#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

void LobbyWallet::Describe(Fields& fields) {
    fields.Add<&LobbyWallet::currencySmallInfo, &LobbyWallet::energyText, &LobbyWallet::OnClickOilButton>();
}

void LobbyWallet::OnClickOilButton() {
    const int price = TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    TooltipCanvas::Show(true, TooltipCanvas::LeftBottom, GetString("GameUI_OilDesc", price), 300,
                        energyText->object().parent(), CurrencySmallInfo::kBelowIcon);
}

void LobbyWallet::OnUpdate() {
    const CurrencyData& wallet = CurrencyData::instance();
    const std::array<int, 4> now{wallet.energy, wallet.energyMax, wallet.gold, wallet.dia};
    if (std::exchange(_shown, now) == now) return;
    energyText->text = GetString("GameUI_SpacedFraction", wallet.energy, wallet.energyMax);
    currencySmallInfo->RefreshInfo();
}
