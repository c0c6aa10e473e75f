/*
 * Plays the lesson through on a new account: the hero stands still before foes that cannot act,
 * loses health to two rings in a row, and is not praised for either. From the third ring he walks
 * away, which has to bring the praise and cost him nothing. With every AI off, only the rings are
 * meant to change his health.
 */
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

/// Who stays in the ring is struck by another one until he steps out, and then sees that it helped.
TEST(StepOutLesson, GoesOnUntilItIsLearnt) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kBeforeTheBoss = 3;
    VisitStage(scene, kBeforeTheBoss);
    RoadPlayer player(scene);
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList()) {
        foe->EnableAI(false);
        foe->actorStatus->SetHpRatio(1);
        foe->transform().SetPosition(hero->transform().position() + Vec3(0, 0, 6.5f));
    }
    hero->EnableAI(false);  // nobody falls meanwhile
    player.StandStill();
    const auto isTold = [](const char* id) { return BattleToastCanvas::instance().WasShownLately(GetString(id)); };
    for (int rings = 0; rings < 2; ++rings) {
        // Read anew for each ring, so the second has to hurt by itself, and the floor of 85
        // percent counts from what the first one left.
        const float hp = hero->actorStatus->GetHP();
        ASSERT_TRUE(scene.RunUntil([&] { return hero->actorStatus->GetHP() < hp; }, 4)) << rings;
        EXPECT_GT(hero->actorStatus->GetHP(), hp * 0.85f) << "it only warns";
        EXPECT_FALSE(isTold("Tutorial_SteppedOut"));
    }
    // Taken before the third ring is left and compared at the very end, so a hit during the walk
    // fails the test too.
    const float hp = hero->actorStatus->GetHP();
    scene.Run(1.2f);
    ASSERT_TRUE(isTold("Tutorial_StepOut"));
    player.Walk({-1, 0, 0});
    EXPECT_TRUE(scene.RunUntil([&] { return isTold("Tutorial_SteppedOut"); }, 4));
    EXPECT_EQ(hero->actorStatus->GetHP(), hp);
}
