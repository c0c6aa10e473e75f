/*
 * Makes the components of the lobby known to the registry, whole screens as well as signs, list
 * items and other small parts. A single function names them one after the other as template
 * arguments, which is why the header of every one is included above. No call uses the result of an
 * earlier one, and just one of them sets anything beyond the type.
 */
#include "game/lobby/components.h"

#include "engine/core/registration.h"
#include "game/lobby/balance/balance_canvas.h"
#include "game/lobby/balance/balance_select_canvas.h"
#include "game/lobby/box_goal.h"
#include "game/lobby/chapter_canvas.h"
#include "game/lobby/choice_card.h"
#include "game/lobby/company_sign.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/drop_seal_gain_object.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/hero_trial_canvas.h"
#include "game/lobby/introductions.h"
#include "game/lobby/keepsakes.h"
#include "game/lobby/landing_company.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_wallet.h"
#include "game/lobby/mail_canvas.h"
#include "game/lobby/makes_room.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"
#include "game/lobby/purse_choice.h"
#include "game/lobby/quest_canvases.h"
#include "game/lobby/quest_info_item.h"
#include "game/lobby/recruit_canvas.h"
#include "game/lobby/research/research_canvas.h"
#include "game/lobby/research/research_info_growth_canvas.h"
#include "game/lobby/research/research_objects.h"
#include "game/lobby/reward_view.h"
#include "game/lobby/sea_lights.h"
#include "game/lobby/setting_canvas.h"
#include "game/lobby/support/support_canvases.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/lobby/walk_button.h"

// A new component takes two steps here, its header above and its line below. Its fields and
// handlers don't belong here: they are named in its own Describe, as in BoxGoal or ChoiceCard, so
// a new field leaves this list as it is.
void AddLobbyComponents(ComponentRegistry& registry) {
    registry.Add<BalanceCanvas>();
    registry.Add<BalanceSelectCanvas>();
    registry.Add<BoxGoal>();
    registry.Add<ChapterCanvas>();
    // An item is registered in its own right, beside the canvas whose list it fills. Both come
    // from chapter_canvas.h, so there are more lines here than headers above.
    registry.Add<ChapterCanvasListItem>();
    registry.Add<ChoiceCard>();
    registry.Add<CompanySign>();
    registry.Add<CumulativeEventData>();
    registry.Add<DailyBoxGaugeCanvas>();
    // Add hands back something that takes further settings, and the late order is set on it for
    // this type alone. A line copied from here would carry that order along.
    registry.Add<DotMainMenuCanvas>().LateOrder(kPictureOrder);
    registry.Add<DropSealGainObject>();
    registry.Add<EventBoard>();
    registry.Add<HeroTrialCanvas>();
    registry.Add<Keepsakes>();
    registry.Add<LandingCompany>();
    registry.Add<LevelSign>();
    registry.Add<LobbyCanvas>();
    registry.Add<LobbyWallet>();
    registry.Add<MailCanvas>();
    registry.Add<MailCanvasListItem>();
    registry.Add<MakesRoom>();
    registry.Add<NewChapterCanvas>();
    registry.Add<OpenChaosEventGatePillar>();
    // The one name that stands out of the alphabet; look here before adding it a second time under
    // I.
    registry.Add<Introductions>();
    registry.Add<PurseChoice>();
    registry.Add<QuestEndCanvas>();
    registry.Add<QuestInfoCanvas>();
    registry.Add<QuestInfoItem>();
    registry.Add<QuestSelectCanvas>();
    registry.Add<RecruitCanvas>();
    registry.Add<ResearchCanvas>();
    registry.Add<ResearchInfoGrowthCanvas>();
    registry.Add<ResearchObjects>();
    registry.Add<RewardView>();
    registry.Add<SeaLights>();
    registry.Add<SettingCanvas>();
    registry.Add<SupportCanvasListItem>();
    registry.Add<SupportListCanvas>();
    registry.Add<SupportReadCanvas>();
    registry.Add<SupportWriteCanvas>();
    registry.Add<TreasureChest>();
    registry.Add<TreasureChestIndicatorCanvas>();
    registry.Add<VisitCalls>();
    registry.Add<WalkButton>();
}
