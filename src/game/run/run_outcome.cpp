/*
 * Books what a run has brought into the account on the device, whether it was answered at once or
 * its program ended first. Apply tells three cases apart: a walk in chaos mode, a clear or a fall
 * in the furthest chapter, and a repeat of another one; gold, seals and items follow in all three.
 * SettleLateRun takes a finished run from the save, asks the back end, and books the answer
 * through the same Apply in the callback. The account's singletons are shared state, so the order
 * of reads and writes matters.
 */
#include "game/run/run_outcome.h"

#include <algorithm>
#include <utility>

#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/mail_data.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/growth_lately.h"
#include "game/run/result/unread_victory.h"

namespace {

// The chest is looked up by the old chapter number, before that number rises. Clearing chapter 3
// with 12 stages reached earlier pays the chest of 3, leaves chapter 4 at 0 stages, and reports
// stages 12 to 50 for chapter 3, then 4 to the second event.
void ClearFrontier(const std::string& newCharacterId) {
    PlayerData& player = PlayerData::instance();
    const int prevStage = std::exchange(player.highestClearStage, 0);
    if (const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(player.highestPlayChapter)) {
        CurrencyData::instance().gold += road->chestGold;
        CurrencyData::instance().dia += road->chestDiamond;
    }
    ++player.highestPlayChapter;
    ++player.selectedChapter;
    LostTries::Forget();
    RememberVictory();
    if (!ContentsManager::HasClearRoad(player.highestPlayChapter)) player.chaosMode = true;
    constexpr int kBeyondAllStages = 50;
    EventManager& events = EventManager::instance();
    events.OnEventPlayHighestStage(player.highestPlayChapter - 1, prevStage, kBeyondAllStages);
    events.OnEventClearHighestChapter(player.highestPlayChapter, newCharacterId);
}

void FallAtFrontier(int clearedStage) {
    PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    LostTries::Add(leader ? FoeAhead::Hero::Of(*leader).attack : 0);
    EventManager& events = EventManager::instance();
    // A stage equalled is no progress: with 7 as the best, a fall after 7 sends no stage event,
    // while a fall after 9 stores 9 and sends 7 and 9.
    if (player.highestClearStage < clearedStage) {
        const int prevStage = std::exchange(player.highestClearStage, clearedStage);
        events.OnEventPlayHighestStage(player.highestPlayChapter, prevStage, clearedStage);
    }
    if (ContentsManager::IsOpen(ContentsManager::Chaos)) player.chaosMode = player.chaosModeOpened = true;
    events.OnEventPlayHighestChapter(player.highestPlayChapter);
    MailData::instance().RefreshMailListImmediate();  // whoever comes home in the dark finds his letters there
}

}  // namespace

int RunOutcome::SealsMissing() {
    const PlayerData& player = PlayerData::instance();
    const int needed = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
    return player.sharedDailyBoxOpened ? 0 : std::max(needed - player.sealCount, 0);
}

void RunOutcome::Apply() const {
    PlayerData& player = PlayerData::instance();
    // Decided before the frontier is handled, since a clear or a fall there may switch chaosMode
    // on.
    if (player.currentChaosMode()) {
        ++player.purifyCount;
        LostTries::AddWalkThroughFog(clear);
        EventManager::instance().OnEventLampsLit(player.selectedChapter, newCharacterId);
    } else if (player.selectedChapter == player.highestPlayChapter) {
        clear ? ClearFrontier(newCharacterId) : FallAtFrontier(clearedStage);
    }
    CurrencyData::instance().gold += gold;
    // Has to come before sealCount grows. Were 8 needed, 6 held and 5 brought, the gain is 2 and
    // the count 11; taken afterwards, nothing would be missing and the gain would be 0.
    player.sealGainCount = std::min(seals, SealsMissing());
    player.sealCount += seals;
    if (!itemGrantString.empty()) TimeSpaceData::instance().OnRecvItemGrantResult(itemGrantString, true);
}

namespace {

void ReportLateRun() {
    ClientSaveData& save = ClientSaveData::instance();
    QuestData::instance().SetQuestInfoForInProgressGame();
    const int chapter = save.chapter();
    const bool clear = save.won() && save.hpRatio() > 0;  // he may have fallen after his victory
    // The stage he stood on is not counted as cleared here: stage 20 gives 19. OpenWater adds the
    // one back when the run was won.
    const RunOutcome run{clear, save.stage() - 1, int(save.dropGold()), save.dropSeal()};
    const std::string walker = save.battleActor();
    const int found = int(save.GetCachedDropItemList().size());
    // The callback holds copies, as the locals of this function may be gone when the answer comes.
    PlayFabApiManager::instance().RequestEndGame(
        clear, PlayerData::instance().currentChaosMode(), chapter, run.clearedStage, run.gold, run.seals,
        save.GetCachedDropItemList(), [=](bool, const std::string& newCharacterId, const std::string& items) {
            // Else the page after the run does so, between what it says of before and of after.
            if (!ContentsManager::HasClearRoad(chapter)) OpenWater::Remember(run.clearedStage + int(clear), walker);
            RunOutcome outcome = run;
            outcome.newCharacterId = newCharacterId;
            outcome.itemGrantString = items;
            UnreadVictory::Keep(chapter, outcome);
            // For what it opens. Who stands in the next chapter has been given that already.
            if (PlayerData::instance().selectedChapter == chapter) outcome.Apply();
            ClientSaveData::instance().reportedLate = {run.gold, found};
        });
}

}  // namespace

bool SettleLateRun() {
    ClientSaveData& save = ClientSaveData::instance();
    if (!save.IsCachedGameOver()) return false;
    save.reportedLate.reset();
    PlayFabApiManager& backEnd = PlayFabApiManager::instance();
    backEnd.serverEnterKey = save.GetCachedEnterFlag();
    if (save.IsPulledBack())
        backEnd.RequestUseReturnScroll([] { ClientSaveData::instance().ReturnToLastPowerSource(); }, &ReportLateRun);
    else
        ReportLateRun();
    // True tells that a request was started, not that it was answered.
    return true;
}
