#include "engine/core/game_time.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/duel_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/shell/table_data_manager.h"

namespace {

/// Each fight has a scene of its own.
Duel Fight(const std::string& character, const std::string& monster) {
    BattleScene scene;
    return FightDuel(character, monster);
}

std::vector<std::string> AllMonsters() {
    BattleScene scene;
    std::vector<std::string> ids;
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        ids.push_back(row.monsterId);
    return ids;
}

std::vector<std::string> AllCharacters() {
    BattleScene scene;
    std::vector<std::string> addresses;
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        addresses.push_back(row.prefabAddress);
    return addresses;
}

}  // namespace

TEST(Fighters, EveryMonsterStrikesAndFalls) {
    for (const std::string& monster : AllMonsters()) {
        const Duel duel = Fight("Actor0201", monster);
        EXPECT_TRUE(duel.won) << monster;
        EXPECT_GT(duel.hits, 0) << monster << " never hurts anybody";
    }
}

TEST(Fighters, EveryCharacterWinsByNormalAttacks) {
    for (const std::string& character : AllCharacters()) EXPECT_TRUE(Fight(character, "Kettlecrab").won) << character;
}

TEST(Fighters, EveryUltimateIsPaidForAndFelt) {
    for (const std::string& character : AllCharacters()) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        const Ref<MonsterActor> monster(scene.AddMonster("Kettlecrab", {0, 0, 0.5f}));
        scene.Frames(1);
        hero.EnableAI(false);
        monster->EnableAI(false);
        hero.targetingProcessor->FindNearestMonster(10, 0);
        hero.actorStatus->AddSP(hero.actorStatus->GetValue(eActorStatus::MaxSp) * 0.9f);
        EXPECT_TRUE(hero.actionController->PlayActionByActionName("Ultimate")) << character;
        const auto isFelt = [&] { return monster->actorStatus->GetHPRatio() < 1 || Time::scale() < 1; };
        EXPECT_TRUE(scene.RunUntil(isFelt, 4)) << character;
        EXPECT_LT(hero.actorStatus->GetSPRatio(), 0.2f) << character;
    }
}
