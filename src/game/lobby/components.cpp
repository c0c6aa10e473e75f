#include "game/lobby/components.h"

#include "engine/core/component_type.h"
#include "game/lobby/chapter_canvas.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/drop_seal_gain_object.h"
#include "game/lobby/event_info_canvas.h"
#include "game/lobby/event_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_exp_gauge.h"
#include "game/lobby/lobby_wallet.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/swap_canvas.h"
#include "game/lobby/swap_canvas_list_item.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

void AddLobbyComponents(ComponentRegistry& registry) {
    registry.Add<ChapterCanvas>("ChapterCanvas");
    registry.Add<ChapterCanvasListItem>("ChapterCanvasListItem");
    registry.Add<DailyBoxGaugeCanvas>("DailyBoxGaugeCanvas");
    registry.Add<DotMainMenuCanvas>("DotMainMenuCanvas");
    registry.Add<DropSealGainObject>("DropSealGainObject");
    registry.Add<EventInfoCanvas>("EventInfoCanvas");
    registry.Add<EventInputLockCanvas>("EventInputLockCanvas");
    registry.Add<EventManager>("EventManager");
    registry.Add<LobbyCanvas>("LobbyCanvas");
    registry.Add<LobbyExpGauge>("LobbyExpGauge");
    registry.Add<LobbyWallet>("LobbyWallet");
    registry.Add<NewChapterCanvas>("NewChapterCanvas");
    registry.Add<SwapCanvas>("SwapCanvas");
    registry.Add<SwapCanvasListItem>("SwapCanvasListItem");
    registry.Add<TreasureChest>("TreasureChest");
    registry.Add<TreasureChestIndicatorCanvas>("TreasureChestIndicatorCanvas");
    ListenToAccount();
}
