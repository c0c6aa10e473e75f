/*
 * Plays an attack with a signal written in JSON on a monster, or rouses a boss, and looks at what
 * becomes of animator, collider and cooltime. Attacker starts the attack in its constructor, so
 * the clock of a test runs from there. The first two tests go on after the signal has begun, since
 * giving back what it took is where it can clash with a stun or with death.
 */
#include "game/attacks/animator_signals.h"

#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/monster_actor.h"

namespace {

struct Attacker : BattleScene {
    // The base scene is built before the reference, so AddMonster can be called here. The AI is
    // off before the attack starts, or the monster could choose another action in the middle of
    // it.
    explicit Attacker(const std::string& signals) : monster(AddMonster("Puddle", Vec3(0), signals)) {
        Frames(2);
        monster.EnableAI(false);
        monster.actionController->PlayActionByActionName("Attack");
        Frames(1);
    }
    void Stun(float seconds) {
        monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                    ContinuousAffector::Lasting(seconds), &monster);
    }
    float speed() { return monster.actionController->animator->speed; }

    MonsterActor& monster;
};

}  // namespace

TEST(MeAnimatorSpeed, HoldsInItsSpanAndLeavesStunsAlone) {
    const char* signals = R"({ "type": "MeAnimatorSpeed", "StartTime": 0.1, "EndTime": 0.2, "speed": 0.5 })";
    {
        Attacker scene(signals);
        scene.Run(0.15f);
        EXPECT_EQ(scene.speed(), 0.5f);
        scene.Run(0.25f);
        EXPECT_EQ(scene.speed(), 1);
    }
    Attacker scene(signals);
    scene.Run(0.15f);
    scene.Stun(0.5f);
    scene.Frames(2);
    scene.monster.actionController->PlayActionByActionName("Move");  // leaves the span, but not the stun
    // Here 0.3 s of the 0.5 s stun are over, after the next run 0.6 s: leaving the span must not
    // put 1 over the stun's 0.
    scene.Run(0.3f);
    EXPECT_EQ(scene.speed(), 0);
    scene.Run(0.3f);
    EXPECT_EQ(scene.speed(), 1);
}

TEST(MeDisableActorCollider, ACorpseStaysUntouchable) {
    for (const bool dies : {false, true}) {
        Attacker scene(R"({ "type": "MeDisableActorCollider", "StartTime": 0.1 })");
        scene.Run(0.2f);
        EXPECT_FALSE(scene.monster.GetCollider()->enabled());
        if (dies)
            scene.monster.actorStatus->AddHP(-100000);
        else
            scene.monster.actionController->PlayActionByActionName("Move");
        scene.Run(0.5f);
        EXPECT_EQ(scene.monster.GetCollider()->enabled(), !dies);
    }
}

TEST(MeClearCooltime, ARousedBossNeedNotWaitForHisGreatAttack) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -8});
    MonsterActor& boss = scene.AddMonster("Strongbox", {0, 0, 4});
    scene.Frames(2);
    CooltimeProcessor& waits = *boss.cooltimeProcessor;
    // A wait of 1000 s can't run out in the 25 s or so that this test lasts, so its end must come
    // from the signal.
    waits.ApplyCooltime("Lock", 1000);
    scene.Run(5);
    EXPECT_TRUE(waits.CheckCooltime("Lock"));
    boss.actorStatus->SetHpRatio(0.45f);
    EXPECT_TRUE(scene.RunUntil([&] { return !waits.CheckCooltime("Lock"); }, 20));
}
