/*
 * Lets a monster cast a summon signal written as JSON and then counts who has arrived and where
 * they stand. The Caster scene gives the monster its attack and switches its AI off, so that it
 * casts only when a test tells it to. The tests cover the limit on how many may be there, the
 * delayed summon with its pending count, and a caster who dies before the summon.
 */
#include "game/attacks/me_summon.h"

#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"

namespace {

struct Caster : BattleScene {
    // The test's own keys are put after the common ones, which is how the last test can name
    // EndTime a second time.
    explicit Caster(const std::string& signal)
        : monster(AddMonster("Kettlecrab", Vec3(0),
                             R"({ "type": "MeSummon", "StartTime": 0.1, "EndTime": 0.2, "summonPrefab": "@Puddle",
                                  "checkNavPosition": false, )" +
                                 signal + '}')) {
        Frames(2);
        monster.EnableAI(false);
    }
    void Cast() {
        monster.actionController->PlayActionByActionName("Attack");
        // Long enough for the span to end, but shorter than the delay of 1 used below, so a
        // delayed monster is still pending when Cast returns.
        Run(0.9f);
    }
    /// Where the summoned ones stand, oldest first.
    std::vector<Vec3> Summoned() {
        std::vector<Vec3> places;
        for (const Ref<MonsterActor>& one : BattleInstanceManager::instance().GetLiveMonsterList())
            if (one->summonMonster) places.push_back(one->transform().position());
        return places;
    }

    MonsterActor& monster;
};

}  // namespace

TEST(MeSummon, TheOldestMakesRoom) {
    Caster scene(R"("createPositionType": "LocalPosition", "offset": [2, 0, 0], "activeMaxCount": 2)");
    scene.Cast();
    ASSERT_EQ(scene.Summoned().size(), 1u);
    EXPECT_NEAR(scene.Summoned()[0].x, 2, 0.3f);
    // Moving the caster makes the summons tell apart: the first stands near z 0, the later two
    // near z 5. If the wrong one had to leave, places[0].z would be near 0 and not above 3.
    scene.monster.transform().SetPosition({0, 0, 5});
    scene.Cast();
    scene.Cast();
    const std::vector<Vec3> places = scene.Summoned();
    ASSERT_EQ(places.size(), 2u);
    EXPECT_GT(places[0].z, 3);
}

TEST(MeSummon, ALaterOneComesOnlyWhileItsCasterLives) {
    Caster scene(R"("offset": [5, 0, 5], "spawnDelay": 1)");
    // A reference, so each check below reads the count as it is at that moment.
    const int& pending = BattleInstanceManager::instance().delayedSummonMonsterRefCount;
    scene.Cast();
    EXPECT_EQ(pending, 1);
    scene.Run(1);
    EXPECT_EQ(scene.Summoned().size(), 1u);
    EXPECT_EQ(pending, 0);

    scene.Cast();
    // Takes all his HP while the second summon is waiting. The number must stay at 1, and the
    // pending count must still go back to 0.
    scene.monster.actorStatus->AddHP(-scene.monster.actorStatus->GetHP());
    scene.Run(1);
    EXPECT_EQ(scene.Summoned().size(), 1u);
    EXPECT_EQ(pending, 0) << "the stage can end";
}

TEST(MeSummon, WhoFallsCallsNoMore) {
    // There is no spawnDelay here, so what must not happen is the direct summon at the end of the
    // span.
    Caster scene(R"("EndTime": 0.4)");
    scene.monster.actionController->PlayActionByActionName("Attack");
    scene.Run(0.35f);
    scene.monster.actorStatus->AddHP(-scene.monster.actorStatus->GetHP());
    scene.Run(1);
    EXPECT_TRUE(scene.Summoned().empty());
}
