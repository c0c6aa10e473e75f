/*
 * Works out whether a place weakens the player's hero and which of his other heroes to name
 * instead. PenaltyAt picks the penalty row of a stage, FindSpared chooses the hero, and
 * TellFitting puts his name into the text. The two Tell functions differ only in which text and
 * parameters of the row they hand on. Null or an empty string means that there is nothing to tell.
 */
#include "game/battle/penalty_text.h"

#include "data/stage_rows.h"
#include "engine/core/settings.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"

namespace {

/// With the share by which that one does better.
std::string TellFitting(const std::string& textId, std::vector<std::string> share, const StagePenaltyTableData& row,
                        const std::string& actorId) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    // The null check comes first because FindSpared takes the hero by reference. A hero whom the
    // row doesn't weaken ends here as well.
    const CharacterData* fitting =
        hero && PlayerActor::IsPenaltyForPowerSource(row, actorId) ? FindSpared(row, *hero) : nullptr;
    if (!fitting) return "";
    // The name goes behind the row's own parameters, so with one of those it is the second. The
    // list is a copy, and the row keeps its own.
    share.push_back(CharacterData::GetLowNameByActorId(fitting->actorId));
    return GetString(textId, share);
}

/// His errand asks for somebody like him.
bool WalksForErrand() {
    const QuestData& errands = QuestData::instance();
    const QuestData::QuestInfo* errand = errands.currentQuestStep == QuestData::Proceeding
                                             ? errands.FindQuestInfoByIndex(errands.currentQuestIndex)
                                             : nullptr;
    return errand && errand->cdtn != QuestData::None && !errands.IsCompleteQuest() && QuestData::SuitsWhoWalks(*errand);
}

/// Whoever earns a light of his own on the sea has been asked for, and so has who runs an errand that others can't.
bool IsSentThere(const CharacterData& hero) {
    const PlayerData& player = PlayerData::instance();
    if (hero.actorId == player.mainCharacterId && WalksForErrand()) return true;
    return StageManager::IsOpenWater(player.selectedChapter) && hero.actorId == player.mainCharacterId &&
           OpenWater::Wins() > 0 && OpenWater::HasGoalForWalker();
}

}  // namespace

const CharacterData* FindSpared(const StagePenaltyTableData& row, const CharacterData& hero) {
    if (IsSentThere(hero)) return nullptr;
    constexpr int kWorth = 1;  // levels that a penalty takes
    const CharacterData* best = nullptr;
    // With a hero at level 5, one at 4 still passes (4 + 1 >= 5), one at 3 doesn't. Among equals
    // the first in the list stays. The weakened hero drops out by the last condition.
    for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData)
        if (other->powerLevel + kWorth >= hero.powerLevel && (!best || other->powerLevel > best->powerLevel) &&
            !PlayerActor::IsPenaltyForPowerSource(row, other->actorId))
            best = other.get();
    return best;
}

std::string TellWhoFitsHere(const StagePenaltyTableData& row, const std::string& actorId) {
    return TellFitting(row.penaltyMindText, UIString::instance().ParseParameterString(row.mindParameter), row, actorId);
}

std::string TellWhoFitsAhead(const StagePenaltyTableData& row, const std::string& actorId) {
    return TellFitting(row.penaltyName, row.nameParameter, row, actorId);
}

const StagePenaltyTableData* PenaltyAt(const StageTableData* lamp, const std::string& actorId) {
    // Exactly one id means that the penalty is certain; with several nobody can tell yet which it
    // will be. The check also keeps front() off an empty list.
    if (!lamp || lamp->stagePenaltyId.size() != 1) return nullptr;
    const auto* row = TableDataManager::instance().FindStagePenaltyTableData(lamp->stagePenaltyId.front());
    return row && PlayerActor::IsPenaltyForPowerSource(*row, actorId) ? row : nullptr;
}

const StagePenaltyTableData* PenaltyAhead(const std::string& actorId) {
    return PenaltyAt(StageDataManager::instance().nextStageTableData, actorId);
}

bool IsPenaltyNews(const StagePenaltyTableData& row) {
    // The key is made of the text, not of the row, so rows that share penaltyMindText count as
    // one.
    return Settings::CountUpTo(1, "_Told" + row.penaltyMindText);
}
