#include "data/stage_rows.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

bool IsBossThere() {
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    return std::any_of(monsters.begin(), monsters.end(), [](const auto& monster) { return monster->bossMonster; });
}

}  // namespace

struct CarelessPlayer : testing::TestWithParam<int> {};

TEST_P(CarelessPlayer, IsStruckByEachBossOfTheFirstRoads) {
    constexpr float kPatience = 10, kSeconds = 15;
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, GetParam(), false);
    const TableDataManager& tables = TableDataManager::instance();
    RoadPlayer player(scene, kPeople.at("careless"));
    for (const StageTableData& stage : tables.stageTable.dataArray) {
        const MapTableData* map = tables.FindMapTableData(stage.firstFixedMap);
        if (stage.chapter != GetParam() || stage.chaos || !map || map->bossName.empty()) continue;
        ArmHero(stage, kPatience);
        VisitStage(scene, stage.stage);
        ASSERT_TRUE(player.PlayUntil(&IsBossThere, 20)) << map->bossName;
        ActorStatus& health = *BattleInstanceManager::instance().playerActor->actorStatus;
        health.SetHpRatio(1);
        EXPECT_TRUE(player.PlayUntil([&] { return health.GetHPRatio() < 1; }, kSeconds)) << map->bossName;
    }
}

INSTANTIATE_TEST_SUITE_P(Chapters, CarelessPlayer, testing::Range(1, 8));
