/*
 * Gives heroes to a player and raises them to the level of his best one. The ways in differ in
 * whether a hero already owned is looked for first.
 */
#include "backend/joining.h"

#include <algorithm>

#include "backend/player.h"
#include "data/record_names.h"
#include "data/tables.h"

int HighestLevel(const Player& player) {
    // Without heroes the answer is 1.
    int highest = 1;
    for (const Character& hero : player.Characters())
        highest = std::max(highest, hero.statistics.Number(Record::kPowerLevel));
    return highest;
}

namespace {

Character GivePractised(Player& player, const TableSet& tables, const std::string& actorId, int level) {
    Character character = player.GiveCharacter(actorId);
    // Level, points and limit breaks come from one row and are set together so that they agree.
    // Without a row the hero stays as he was given.
    if (const PowerLevelTableData* practised = tables.FindPractisedLevel(level)) {
        character.statistics.Set(Record::kPowerLevel, level);
        character.statistics.Set(Record::kPowerPoints, practised->requiredAccumulatedPowerPoint);
        character.statistics.Set(Record::kLimitBreaks, practised->requiredLimitBreak);
    }
    return character;
}

}  // namespace

Character JoinPlayer(Player& player, const TableSet& tables, const ActorTableData& actor) {
    // Returning the owned hero unchanged makes repeated calls harmless, which WelcomeThoseMissed
    // relies on.
    if (auto owned = player.FindCharacterByActor(actor.actorId)) return *owned;
    return GivePractised(player, tables, actor.actorId, HighestLevel(player));
}

Character GiveFromBox(Player& player, const TableSet& tables, const std::string& actorId) {
    return GivePractised(player, tables, actorId, HighestLevel(player));
}

void WelcomeThoseMissed(Player& player, const TableSet& tables) {
    const int highest = player.statistics.Number(Record::kHighestPlayChapter);
    // With a highest chapter of 5, a hero of chapter 3 comes and one of chapter 6 does not.
    for (const ActorTableData& actor : tables.actorTable.dataArray)
        if (actor.joinsAtChapter > 0 && actor.joinsAtChapter <= highest && actor.joinsAtStage == 0)
            JoinPlayer(player, tables, actor);
}
