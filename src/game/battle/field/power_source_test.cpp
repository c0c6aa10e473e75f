/*
 * Sends a hero to a well, once unhurt and once at 0.4 of his health, and compares the toast with
 * what he should have got. Then it leaves the stage to see that the toast goes with it.
 */
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/long_play_testing.h"
#include "game/run/visit_testing.h"

TEST(PowerSource, SaysWhatItGivesToWhoWasHurtAndToWhoWasNot) {
    for (const float health : {1.f, 0.4f}) {
        TestScene scene("loft");
        EnterRun(scene);
        VisitStage(scene, 6);
        PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        hero.actorStatus->SetHpRatio(health);
        hero.transform().SetPosition(StageManager::instance().currentPowerSourceSpawnPosition);
        // Longer than the 0.2 seconds ShowScreenHeal waits before the toast.
        scene.Run(1);
        EXPECT_GT(hero.actorStatus->GetHPRatio(), 0.5f);
        ASSERT_TRUE(TestScene::IsShown("BattleToastCanvas/Toast"));
        const std::string said = TestScene::Find("BattleToastCanvas/Toast")->GetInChildren<Text>()->text;
        // Compares two truths: at full health the text has to be the one about more health, at 0.4
        // it must be another.
        EXPECT_EQ(said == GetString("GameUI_MaxHpIncrease", "5%"), health == 1) << said;

        // It lay over a large foe in the next room.
        ASSERT_TRUE(GatePillar::IsShown());
        GatePillar::SetOut();
        const int well = StageManager::instance().playStage;
        // At most two seconds have run since the touch, less than the 2.5 given to ShowToast, so
        // the toast has to be taken away by the change of stage.
        ASSERT_TRUE(scene.RunUntil([=] { return StageManager::instance().playStage > well; }, 1));
        EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas/Toast"));
    }
}
