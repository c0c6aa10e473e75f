#include "game/battle/penalty_text.h"

#include "data/stage_rows.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/power_source.h"
#include "game/battle/player_actor.h"

/// Names say more than an element, as long as they are few.
std::string TellPenalty(const StagePenaltyTableData& row) {
    constexpr int kFew = 2;
    std::string names;
    int count = 0;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (PlayerActor::IsPenaltyForPowerSource(row, hero->actorId))
            names += (count++ > 0 ? ", " : "") + CharacterData::GetLowNameByActorId(hero->actorId);
    const bool isFew = count > 0 && count <= kFew;
    std::vector<std::string> told = row.nameParameter;
    told.push_back(isFew ? names : GetString("PenaltyName_Heroes", ElementHitBy(row)));
    return GetString(row.penaltyName, told);
}

std::string ElementHitBy(const StagePenaltyTableData& row) {
    const std::vector<int> sources = PlayerActor::PowerSourcesHitBy(row);
    return sources.empty() ? "" : GetString(PowerSource::Index2SmallName(sources.front()));
}
