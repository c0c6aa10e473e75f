#include "game/battle/battle_scene_testing.h"
#include "game/battle/duel_testing.h"

namespace {

/// Each fight has a scene of its own.
Duel Fight(const std::string& character, const std::string& monster) {
    BattleScene scene;
    return FightDuel(character, monster);
}

}  // namespace

TEST(Fighters, EveryMonsterStrikesAndFalls) {
    for (const char* monster : {"Puddle", "Kettlecrab", "Spitreed", "OldBollard", "TollKeeper"}) {
        const Duel duel = Fight("Actor0201", monster);
        EXPECT_TRUE(duel.won) << monster;
        EXPECT_GT(duel.hits, 0) << monster << " never hurts anybody";
    }
}
