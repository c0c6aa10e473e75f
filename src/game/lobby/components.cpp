#include "game/lobby/components.h"

#include "engine/core/registration.h"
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
    registry.Add<MakesRoom>();
    registry.Add<ChapterCanvas>();
    registry.Add<ChapterCanvasListItem>();
    registry.Add<DailyBoxGaugeCanvas>();
    registry.Add<DotMainMenuCanvas>().LateOrder(kPictureOrder);
    registry.Add<DropSealGainObject>();
    registry.Add<EventInfoCanvas>();
    registry.Add<EventInputLockCanvas>();
    registry.Add<EventManager>();
    registry.Add<LobbyCanvas>();
    registry.Add<LobbyExpGauge>();
    registry.Add<LobbyWallet>();
    registry.Add<MailCanvas>();
    registry.Add<MailCanvasListItem>();
    registry.Add<NewChapterCanvas>();
    registry.Add<OpenChaosEventGatePillar>();
    registry.Add<OpenTimeSpacePortal>();
    registry.Add<QuestEndCanvas>();
    registry.Add<QuestInfoCanvas>();
    registry.Add<QuestInfoItem>();
    registry.Add<QuestSelectCanvas>();
    registry.Add<QuickOutline>();
    registry.Add<RecruitCanvas>();
    registry.Add<RewardView>();
    registry.Add<SwapCanvas>();
    registry.Add<SwapCanvasListItem>();
    registry.Add<TimeSpaceAltar>();
    registry.Add<TimeSpaceAltarIndicatorCanvas>();
    registry.Add<TimeSpaceGround>();
    registry.Add<TimeSpaceObject>();
    registry.Add<TimeSpaceObjectIndicatorCanvas>();
    registry.Add<TimeSpacePortal>();
    registry.Add<TreasureChest>();
    registry.Add<TreasureChestIndicatorCanvas>();
    ListenToAccount();
}
