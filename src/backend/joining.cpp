#include "backend/joining.h"

#include <algorithm>

#include "backend/player.h"
#include "data/record_names.h"
#include "data/tables.h"

int HighestLevel(const Player& player) {
    int highest = 1;
    for (const Character& hero : player.Characters())
        highest = std::max(highest, hero.statistics.Number(Record::kPowerLevel));
    return highest;
}

Character JoinPlayer(Player& player, const TableSet& tables, const ActorTableData& actor) {
    if (auto owned = player.FindCharacterByActor(actor.actorId)) return *owned;
    const int level = std::min(actor.joinsAtLevel, HighestLevel(player));
    Character character = player.GiveCharacter(actor.actorId);
    if (const PowerLevelTableData* practised = tables.FindPractisedLevel(level)) {
        character.statistics.Set(Record::kPowerLevel, level);
        character.statistics.Set(Record::kPowerPoints, practised->requiredAccumulatedPowerPoint);
        character.statistics.Set(Record::kLimitBreaks, practised->requiredLimitBreak);
    }
    return character;
}

void WelcomeThoseMissed(Player& player, const TableSet& tables) {
    const int highest = player.statistics.Number(Record::kHighestPlayChapter);
    for (const ActorTableData& actor : tables.actorTable.dataArray)
        if (actor.joinsAtChapter > 0 && actor.joinsAtChapter <= highest && actor.joinsAtStage == 0)
            JoinPlayer(player, tables, actor);
}
