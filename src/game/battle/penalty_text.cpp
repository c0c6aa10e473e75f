#include "game/battle/penalty_text.h"

#include "data/stage_rows.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/player_actor.h"

namespace {

std::string TellPenaltyOf(const StagePenaltyTableData& row, const std::string& who) {
    std::vector<std::string> told = row.nameParameter;
    told.push_back(who);
    return GetString(row.penaltyName, told);
}

}  // namespace

/// Names say more than an element, as long as they are few.
std::string TellPenalty(const StagePenaltyTableData& row) {
    constexpr int kFew = 2;
    std::string names;
    int count = 0;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (PlayerActor::IsPenaltyForPowerSource(row, hero->actorId))
            names += (count++ > 0 ? ", " : "") + CharacterData::GetLowNameByActorId(hero->actorId);
    if (count == 0) return "";
    return TellPenaltyOf(row, count <= kFew ? names : GetString("PenaltyName_Heroes", ElementHitBy(row)));
}

const StagePenaltyTableData* PenaltyAt(const StageTableData* lamp, const std::string& actorId) {
    if (!lamp || lamp->stagePenaltyId.size() != 1) return nullptr;
    const auto* row = TableDataManager::instance().FindStagePenaltyTableData(lamp->stagePenaltyId.front());
    return row && PlayerActor::IsPenaltyForPowerSource(*row, actorId) ? row : nullptr;
}

const StagePenaltyTableData* PenaltyAhead(const std::string& actorId) {
    return PenaltyAt(StageDataManager::instance().nextStageTableData, actorId);
}

std::string TellPenaltyAhead(const std::string& actorId) {
    const StagePenaltyTableData* row = PenaltyAhead(actorId);
    return row ? TellPenaltyOf(*row, CharacterData::GetLowNameByActorId(actorId)) : "";
}

std::string ElementHitBy(const StagePenaltyTableData& row) {
    const std::vector<int> sources = PlayerActor::PowerSourcesHitBy(row);
    return sources.empty() ? "" : GetString(PowerSource::Index2SmallName(sources.front()));
}
