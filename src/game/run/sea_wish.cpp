/*
 * Chooses the sentence that tells the player what to want next, and the hero who should walk for
 * it. A goal for the walker or a hero whose turn it is goes first; otherwise the count of
 * victories steps through a list of other wishes. That count is shared by both choices, and a
 * stored record of it keeps a hero from being asked for twice after the same victory.
 */
#include "game/run/sea_wish.h"

#include <vector>

#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/text/ui_string.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"

namespace {

constexpr const char* kAskedAfterWins = "_AskedForLightAfterWins";

/// The sign on the Landing promises only what lies where it leads.
std::vector<std::string> Others() {
    std::vector<std::string> wishes;
    const PlayerData& player = PlayerData::instance();
    if (const std::string errand = ChapterGoal::TellErrand(); !errand.empty()) wishes.push_back(errand);
    // In the lobby the prize closes the list, elsewhere the fog does, so the list is never empty
    // and Tell can take a remainder by its size.
    if (CurrentScene::IsInLobby()) {
        wishes.push_back(OpenWater::TellPrize(OpenWater::LastLamp()));
        return wishes;
    }
    if (ContentsManager::IsKnown(ContentsManager::NodeWar) && !player.nodeWarCleared)
        wishes.push_back(GetString("GameUI_FlatsToday"));
    wishes.push_back(GatePillar::TellOfFog(player.purifyCount + 1));  // with this walk
    return wishes;
}

}  // namespace

namespace {

/// Nobody goes back to somebody whose levels have yet to be paid for.
bool IsNearWalker(const CharacterData& hero) {
    constexpr int kFew = 3;  // levels
    const CharacterDataPtr walker = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // A hero of level 49 is near a walker of level 52, but not one of 53. Without data for the
    // walker nobody is held back.
    return !walker || hero.powerLevel + kFew >= walker->powerLevel;
}

}  // namespace

const CharacterData* SeaWish::WhoIsSent() {
    const int wins = OpenWater::Wins();
    const bool isTurn = wins % 2 == 1 && OwnRecords::Get(kAskedAfterWins) != wins;
    const bool isErrandFirst = QuestData::instance().IsCompleteQuest();  // its reward waits
    if (!isTurn || isErrandFirst || OpenWater::HasGoalForWalker()) return nullptr;
    const CharacterData* next = OpenWater::WhoseTurn();
    return next && IsNearWalker(*next) ? next : nullptr;
}

void SeaWish::LetLightWait() {
    OwnRecords::Set(kAskedAfterWins, OpenWater::Wins());
}

std::string SeaWish::Tell() {
    if (OpenWater::HasGoalForWalker() || WhoIsSent()) return OpenWater::TellGoal();
    const std::vector<std::string> wishes = Others();
    // Wins are halved because odd counts are the turns of heroes: with three wishes, 0, 2 and 4
    // wins give the first, second and third, and 6 begins again.
    return wishes[std::size_t(OpenWater::Wins() / 2) % wishes.size()];
}
