/*
 * Gathers from the stage table the places where a beaten boss may turn up, then visits them one by
 * one with a hero armed for that stage. Once the boss is there, the message on screen has to begin
 * with his name, and his health has to be worth more than two and at most five hits. Each place
 * gets a scene of its own, so nothing carries over from one fight to the next.
 */
#include "data/stage_rows.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/visit_testing.h"

namespace {

struct Place {
    int chapter, lamp;
    std::string map;
};

/// Where a boss of an earlier road comes along.
std::vector<Place> FindPlaces() {
    TestScene scene("new");
    std::vector<Place> places;
    for (const StageTableData& lamp : TableDataManager::instance().stageTable.dataArray)
        if (!lamp.chaos && !lamp.addRandomMap.empty() && lamp.addRandomMap.front().ends_with("O"))
            places.push_back({lamp.chapter, lamp.stage, lamp.addRandomMap.front()});
    // Each entry holds its own copy of the map's name, so the list outlives the scene it was read
    // in.
    return places;
}

MonsterActor* FindBeaten() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->actorId.starts_with("Beaten")) return monster.Get();
    return nullptr;
}

}  // namespace

/// That is what one reads when he comes, and it has to be true for whoever usually gets there, without any skill.
TEST(BeatenBoss, FallsInAFewHits) {
    const std::vector<Place> places = FindPlaces();
    EXPECT_GE(places.size(), 6u);
    for (const Place& place : places) {
        SCOPED_TRACE(place.map);
        TestScene scene("new");
        EnterRun(scene);
        OpenChapter(scene, place.chapter, false);
        ArmHero(*TableDataManager::instance().FindStageTableData(place.chapter, place.lamp, false), 1);
        VisitMap(scene, place.map, place.lamp);
        ASSERT_TRUE(scene.RunUntil(&FindBeaten, 10));
        const MonsterActor& boss = *FindBeaten();
        // An actorId of "BeatenX" gives the key "MonsterName_X", so he is announced under the name
        // of the boss he once was.
        const std::string name = GetString("MonsterName_" + boss.actorId.substr(std::string("Beaten").size()));
        const auto isTold = [&] { return TestScene::TextOf("BattleToastCanvas/Toast/Message").starts_with(name); };
        EXPECT_TRUE(scene.RunUntil(isTold, 2)) << name;
        const PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        // No blow is struck for this: 300 health against an attack of 100 makes 3 hits. Exactly 2
        // would fail below, exactly 5 would pass.
        const float hits =
            boss.actorStatus->GetValue(eActorStatus::MaxHp) / hero.actorStatus->GetValue(eActorStatus::Attack);
        EXPECT_GT(hits, 2);
        EXPECT_LE(hits, 5);
    }
}
