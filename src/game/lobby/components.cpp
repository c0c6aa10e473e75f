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
#include "game/lobby/mail_canvas.h"
#include "game/lobby/makes_room.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"
#include "game/lobby/open_time_space_portal.h"
#include "game/lobby/quest_canvases.h"
#include "game/lobby/quest_info_item.h"
#include "game/lobby/quick_outline.h"
#include "game/lobby/recruit_canvas.h"
#include "game/lobby/reward_view.h"
#include "game/lobby/swap_canvas.h"
#include "game/lobby/swap_canvas_list_item.h"
#include "game/lobby/time_space_altar.h"
#include "game/lobby/time_space_ground.h"
#include "game/lobby/time_space_indicators.h"
#include "game/lobby/time_space_object.h"
#include "game/lobby/time_space_portal.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

void AddLobbyComponents(ComponentRegistry& registry) {
    registry.Add<MakesRoom>("MakesRoom");
    registry.Add<ChapterCanvas>("ChapterCanvas");
    registry.Add<ChapterCanvasListItem>("ChapterCanvasListItem");
    registry.Add<DailyBoxGaugeCanvas>("DailyBoxGaugeCanvas");
    registry.Add<DotMainMenuCanvas>("DotMainMenuCanvas").LateOrder(kPictureOrder);
    registry.Add<DropSealGainObject>("DropSealGainObject");
    registry.Add<EventInfoCanvas>("EventInfoCanvas");
    registry.Add<EventInputLockCanvas>("EventInputLockCanvas");
    registry.Add<EventManager>("EventManager");
    registry.Add<LobbyCanvas>("LobbyCanvas");
    registry.Add<LobbyExpGauge>("LobbyExpGauge");
    registry.Add<LobbyWallet>("LobbyWallet");
    registry.Add<MailCanvas>("MailCanvas");
    registry.Add<MailCanvasListItem>("MailCanvasListItem");
    registry.Add<NewChapterCanvas>("NewChapterCanvas");
    registry.Add<OpenChaosEventGatePillar>("OpenChaosEventGatePillar");
    registry.Add<OpenTimeSpacePortal>("OpenTimeSpacePortal");
    registry.Add<QuestEndCanvas>("QuestEndCanvas");
    registry.Add<QuestInfoCanvas>("QuestInfoCanvas");
    registry.Add<QuestInfoItem>("QuestInfoItem");
    registry.Add<QuestSelectCanvas>("QuestSelectCanvas");
    registry.Add<QuickOutline>("QuickOutline");
    registry.Add<RecruitCanvas>("RecruitCanvas");
    registry.Add<RewardView>("RewardView");
    registry.Add<SwapCanvas>("SwapCanvas");
    registry.Add<SwapCanvasListItem>("SwapCanvasListItem");
    registry.Add<TimeSpaceAltar>("TimeSpaceAltar");
    registry.Add<TimeSpaceAltarIndicatorCanvas>("TimeSpaceAltarIndicatorCanvas");
    registry.Add<TimeSpaceGround>("TimeSpaceGround");
    registry.Add<TimeSpaceObject>("TimeSpaceObject");
    registry.Add<TimeSpaceObjectIndicatorCanvas>("TimeSpaceObjectIndicatorCanvas");
    registry.Add<TimeSpacePortal>("TimeSpacePortal");
    registry.Add<TreasureChest>("TreasureChest");
    registry.Add<TreasureChestIndicatorCanvas>("TreasureChestIndicatorCanvas");
    ListenToAccount();
}
