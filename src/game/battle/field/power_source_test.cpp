#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/long_play_testing.h"
#include "game/run/visit_testing.h"

TEST(PowerSource, SaysThatItHealsOnlyToWhoWasHurt) {
    for (const float health : {1.f, 0.4f}) {
        TestScene scene("loft");
        EnterRun(scene);
        VisitStage(scene, 6);
        PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        hero.actorStatus->SetHpRatio(health);
        hero.transform().SetPosition(StageManager::instance().currentPowerSourceSpawnPosition);
        scene.Run(1);
        EXPECT_GT(hero.actorStatus->GetHPRatio(), 0.5f);
        EXPECT_EQ(TestScene::IsShown("BattleToastCanvas/Toast"), health < 1) << health;
    }
}
