// Lets every monster fight a character, or every character fight a monster, and says how it went: for balance.
//
//     build/release/duels Actor0201
//     build/release/duels Puddle Actor1002 Actor1005
//
// Both are as strong as at the beginning of chapter 1.
#include <cstdio>

#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/settings.h"
#include "game/battle/arena_testing.h"
#include "game/battle/duel_testing.h"

namespace {

void Print(const std::string& character, const std::string& monster) {
    Random::global().SetSeed(1);
    BuildArena();
    const Duel duel = FightDuel(character, monster);
    Scene::EndAll();
    std::printf("%-10s %-16s falls in %5.1f s%s  strikes every %4.1f s, %3.0f %% hit, %4.1f %% HP each\n",
                character.c_str(), monster.c_str(), duel.seconds, duel.won ? " " : "!", duel.everySeconds,
                100 * float(duel.hits) / float(std::max(duel.attacks, 1)), 100 * duel.hpPerHit);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("duels FIGHTER [OPPONENT...]   for example: duels Actor0201"), 1;
    const std::string fighter = arguments[1];
    std::vector<std::string> opponents(arguments + 2, arguments + count);
    Settings::OpenInMemory();
    BuildArena();
    const TableDataManager& tables = TableDataManager::instance();
    const bool isCharacter = tables.FindActorTableData(fighter);
    if (opponents.empty() && isCharacter)
        for (const MonsterTableData& row : tables.monsterTable.dataArray) opponents.push_back(row.monsterId);
    else if (opponents.empty())
        for (const ActorTableData& row : tables.actorTable.dataArray) opponents.push_back(row.actorId);
    Scene::EndAll();
    for (const std::string& opponent : opponents) isCharacter ? Print(fighter, opponent) : Print(opponent, fighter);
}
