#include "data/stage_rows.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/visit_testing.h"

// Each chapter sold three times the attack, and its bosses lasted longer than those before.
TEST(BossStrength, LastsAFewBlowsLessForEachPurchase) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 12, false);
    const StageManager& stage = StageManager::instance();
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    const auto attack = [&] { return hero.actorStatus->GetValue(eActorStatus::Attack); };
    const float bare = attack();
    const auto grow = [&](float to) {
        ChangeActorStatusAffector::Add(hero, eActorStatus::AttackAddRate, (to - attack()) / bare);
    };
    const auto blows = [&] { return stage.currentMonstrStandardHp() / attack(); };
    for (const int lamp : {9, 11}) {
        VisitStage(scene, lamp);
        grow(stage.currentStageTableData->standardHp / 60);  // as whoever comes early
        for (int bought = 0; bought < 3; ++bought) {
            const float before = blows();
            grow(2 * attack());
            EXPECT_LT(blows(), before * 0.85f) << lamp << ", " << bought;
            EXPECT_GT(blows(), before * 0.65f) << "he shows what he can do";
        }
    }
}
