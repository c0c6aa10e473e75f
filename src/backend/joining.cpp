#include "backend/joining.h"

#include "backend/player.h"
#include "data/record_names.h"
#include "data/tables.h"

Character JoinPlayer(Player& player, const TableSet& tables, const ActorTableData& actor) {
    if (auto owned = player.FindCharacterByActor(actor.actorId)) return *owned;
    Character character = player.GiveCharacter(actor.actorId);
    if (const PowerLevelTableData* practised = tables.FindPractisedLevel(actor)) {
        character.statistics.Set(Record::kPowerLevel, actor.joinsAtLevel);
        character.statistics.Set(Record::kPowerPoints, practised->requiredAccumulatedPowerPoint);
        character.statistics.Set(Record::kLimitBreaks, practised->requiredLimitBreak);
    }
    return character;
}

void WelcomeThoseMissed(Player& player, const TableSet& tables) {
    const int highest = player.statistics.Number(Record::kHighestPlayChapter);
    for (const ActorTableData& actor : tables.actorTable.dataArray)
        if (actor.joinsAtChapter > 0 && actor.joinsAtChapter <= highest) JoinPlayer(player, tables, actor);
}
