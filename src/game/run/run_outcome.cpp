#include "game/run/run_outcome.h"

#include <utility>

#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"

namespace {

void ClearFrontier(const std::string& newCharacterId) {
    PlayerData& player = PlayerData::instance();
    const int prevStage = std::exchange(player.highestClearStage, 0);
    ++player.highestPlayChapter;
    ++player.selectedChapter;
    if (player.highestPlayChapter >= TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit"))
        player.chaosMode = true;
    constexpr int kBeyondAllStages = 50;
    EventManager& events = EventManager::instance();
    events.OnEventPlayHighestStage(player.highestPlayChapter - 1, prevStage, kBeyondAllStages);
    events.OnEventClearHighestChapter(player.highestPlayChapter, newCharacterId);
}

void FallAtFrontier(int clearedStage) {
    PlayerData& player = PlayerData::instance();
    EventManager& events = EventManager::instance();
    if (player.highestClearStage < clearedStage) {
        const int prevStage = std::exchange(player.highestClearStage, clearedStage);
        events.OnEventPlayHighestStage(player.highestPlayChapter, prevStage, clearedStage);
    }
    if (ContentsManager::IsOpen(ContentsManager::Chaos)) player.chaosMode = player.chaosModeOpened = true;
    events.OnEventPlayHighestChapter(player.highestPlayChapter);
}

}  // namespace

void RunOutcome::Apply() const {
    PlayerData& player = PlayerData::instance();
    if (player.currentChaosMode())
        ++player.purifyCount;
    else if (player.selectedChapter == player.highestPlayChapter)
        clear ? ClearFrontier(newCharacterId) : FallAtFrontier(clearedStage);
    CurrencyData::instance().gold += gold;
    player.sealGainCount = seals;
    player.sealCount += seals;
    if (!itemGrantString.empty()) TimeSpaceData::instance().OnRecvItemGrantResult(itemGrantString, true);
}
