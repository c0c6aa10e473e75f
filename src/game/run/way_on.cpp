#include "game/run/way_on.h"

#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/hero/practice_offer.h"
#include "game/run/chaos/challenge.h"
#include "game/run/chaos/full_chaos_select_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/growth_since_walk.h"
#include "game/run/run_outcome.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

bool IsChestFull() {
    return !PlayerData::instance().sharedDailyBoxOpened && RunOutcome::SealsMissing() == 0;
}

/// Whoever falls on his first road learns there how one grows. Who has just come to it sees the Landing as he passes.
bool IsNewAtHome() {
    const int highest = PlayerData::instance().highestPlayChapter;
    return highest <= 1 && StageManager::instance().playChapter >= highest;
}

/// Letters may hold the gold for the levels without which most fall. For one or two nobody turns back.
bool IsTooWeakWithoutGifts() {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    if (!leader) return false;
    const LevelsInReach levels = LevelsInReach::BeforeWalk(*leader);
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(player.selectedChapter);
    return road && levels.last + GatePillar::kStillWon < road->winningPowerLevel && WayOn::HasGiftsAtHome();
}

/// Those that the purse reaches or, where they wait for practice, those for which it lies on the Scales.
PracticeOffer::Levels FindLevels(const CharacterData& leader) {
    const LevelsInReach levels = LevelsInReach::BeforeWalk(leader);
    return levels.price > 0 ? PracticeOffer::Levels{levels.last, levels.price} : PracticeOffer::LevelsOnScales(leader);
}

/// What the post gives on some days comes first. Then it opens.
Routine SetOut() {
    const bool pays = GatePillar::IsMaxPurify();
    TryAgain();
    if (!pays) co_return;
    co_await Until([] {
        return !CurrentScene::IsInLobby() ||
               !(GatePillar::IsMaxPurify() || FullChaosSelectCanvas::IsShown() || RandomBoxScreenCanvas::IsShown());
    });
    if (CurrentScene::IsInLobby()) TryAgain();
}

}  // namespace

bool WayOn::IsOpen() {
    const EventManager& events = EventManager::instance();
    return !CurrentScene::IsInLobby() && !IsNewAtHome() && (!events.KeepsPlayerInLobby() || events.OpensInPassing()) &&
           GatePillar::IsWayFree() && !IsTooWeakWithoutGifts();
}

bool WayOn::HasGiftsAtHome() {
    return IsChestFull() || MailData::instance().IsWorthAVisit();
}

WayOn::Growth WayOn::FindGrowth(const EquipDataPtr& carried) {
    const PlayerData& player = PlayerData::instance();
    const CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    const PracticeOffer::Levels levels = FindLevels(leader);
    if (levels.price <= 0) return {};
    CharacterData grown = leader;
    grown.powerLevel = levels.last;
    const std::map<int, EquipDataPtr> tools = ToolChoice::StandsWith(carried);
    return {levels.last, levels.price, HeroGrowth{HeroScore::Of(leader), ScoreWith(grown, tools)}};
}

void WayOn::Grow(const Action& then) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    GrowthSinceWalk::instance().Remember(*leader);
    const PracticeOffer::Levels levels = FindLevels(*leader);
    levels.price > 0 ? PracticeOffer::Take(leader->actorId, levels, then) : then();
}

void WayOn::Begin(bool buysLevels, const std::function<void(Action firstStep)>& leave, const EquipDataPtr& carried) {
    const Action go = [leave] {
        leave(IsOpen() ? [] { SceneNews::passing([] { Scheduler::Run(SetOut()); }); } : Action());
    };
    if (!buysLevels) GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);  // he has just been asked
    const Action grow = [=] { buysLevels ? Grow(go) : go(); };
    carried ? ToolChoice::Take(carried, grow) : ToolChoice::TakeBest(grow);
}
