#include "game/lobby/components.h"

#include "engine/core/component_type.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/event_info_canvas.h"
#include "game/lobby/event_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_exp_gauge.h"
#include "game/lobby/lobby_wallet.h"
#include "game/state/account_news.h"

void AddLobbyComponents(ComponentRegistry& registry) {
    registry.Add<DotMainMenuCanvas>("DotMainMenuCanvas");
    registry.Add<EventInfoCanvas>("EventInfoCanvas");
    registry.Add<EventInputLockCanvas>("EventInputLockCanvas");
    registry.Add<EventManager>("EventManager");
    registry.Add<LobbyCanvas>("LobbyCanvas");
    registry.Add<LobbyExpGauge>("LobbyExpGauge");
    registry.Add<LobbyWallet>("LobbyWallet");

    AccountNews::serverEvents.Add([](const std::string& json) { EventManager::instance().OnRecvServerEvent(json); });
}
