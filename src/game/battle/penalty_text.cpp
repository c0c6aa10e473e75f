#include "game/battle/penalty_text.h"

#include "data/stage_rows.h"
#include "engine/core/settings.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/player_actor.h"

namespace {

std::string TellPenaltyOf(const StagePenaltyTableData& row, const std::string& who) {
    std::vector<std::string> told = row.nameParameter;
    told.push_back(who);
    return GetString(row.penaltyName, told);
}

}  // namespace

/// By name, whoever leads first, as long as they are few.
std::string TellPenalty(const StagePenaltyTableData& row) {
    constexpr std::size_t kFew = 2;
    const PlayerData& player = PlayerData::instance();
    std::vector<std::string> names;
    for (const CharacterDataPtr& hero : player.listCharacterData)
        if (PlayerActor::IsPenaltyForPowerSource(row, hero->actorId))
            names.insert(hero->actorId == player.mainCharacterId ? names.begin() : names.end(),
                         CharacterData::GetLowNameByActorId(hero->actorId));
    if (names.empty()) return "";
    return TellPenaltyOf(row, names.size() > kFew    ? GetString("PenaltyName_Others", names[0], int(names.size()) - 1)
                              : names.size() == kFew ? names[0] + ", " + names[1]
                                                     : names[0]);
}

std::string TellPenaltyFor(const StagePenaltyTableData& row, const std::string& actorId) {
    return PlayerActor::IsPenaltyForPowerSource(row, actorId)
               ? TellPenaltyOf(row, CharacterData::GetLowNameByActorId(actorId))
               : "";
}

const StagePenaltyTableData* PenaltyAt(const StageTableData* lamp, const std::string& actorId) {
    if (!lamp || lamp->stagePenaltyId.size() != 1) return nullptr;
    const auto* row = TableDataManager::instance().FindStagePenaltyTableData(lamp->stagePenaltyId.front());
    return row && PlayerActor::IsPenaltyForPowerSource(*row, actorId) ? row : nullptr;
}

const StagePenaltyTableData* PenaltyAhead(const std::string& actorId) {
    return PenaltyAt(StageDataManager::instance().nextStageTableData, actorId);
}

std::string TellWeaknessHere(const StagePenaltyTableData& row) {
    return GetString(row.penaltyMindText, UIString::instance().ParseParameterString(row.mindParameter));
}

std::string TellRoadOf(const StagePenaltyTableData& row) {
    return GetString("PenaltyRoad_" + row.stagePenaltyId);
}

std::string TellSpared(const StagePenaltyTableData& row, const std::string& actorId) {
    return GetString("PenaltySpares_" + row.stagePenaltyId, CharacterData::GetLowNameByActorId(actorId));
}

bool IsPenaltyNews(const StagePenaltyTableData& row) {
    return Settings::CountUpTo(1, "_Told" + row.penaltyMindText);
}

std::string TellWeakness(const StagePenaltyTableData& row, const std::string& actorId) {
    return GetString("PenaltyThere_" + row.stagePenaltyId, CharacterData::GetLowNameByActorId(actorId),
                     row.nameParameter.front());
}

std::string TellWeaknessInShort(const StagePenaltyTableData& row) {
    return GetString("PenaltyShort_" + row.stagePenaltyId, row.nameParameter.front());
}
