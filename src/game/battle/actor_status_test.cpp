/*
 * Checks the values in force, HP under a moving maximum, and death, each on a hero in a battle
 * scene of its own. Affectors are added to the hero and the status is read back, so the formulas
 * are tested together with the effects that feed them.
 */
#include "game/battle/actor_status.h"

#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"

namespace {

// The actor is named as the cause of its own effect, so no opponent is needed.
void Stop(Actor& actor, eAffectorType type, float seconds) {
    actor.affectorProcessor->ExecuteAffectorValueWithoutTable(type, ContinuousAffector::Lasting(seconds), &actor);
}

}  // namespace

TEST(ActorStatus, ValuesInForceFollowTheirRates) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    // InitializeActor runs before the first active frame, so the hero is read only after some have
    // passed.
    scene.Frames(2);
    const ActorStatus& status = *hero.actorStatus;
    const float attack = status.GetValue(eActorStatus::Attack);
    const float speed = status.GetValue(eActorStatus::MoveSpeed);
    EXPECT_GT(attack, 0);

    ChangeActorStatusAffector::Add(hero, eActorStatus::AttackAddRate, 0.5f);
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::Attack), attack * 1.5f);
    ChangeActorStatusAffector::Add(hero, eActorStatus::AttackSpeedAddRate, 1);
    // Half the delay, since the rate of 1 makes the divisor 2.
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::AttackDelay), 0.4f);
    ChangeActorStatusAffector::Add(hero, eActorStatus::CriticalPower,
                                   0.3f);  // 0.3 of rating: half as much again in damage
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::CriticalDamageAddRate), 0.5f);
    // 0.3 / (0.3 * 5 / 3 + 0.5) with a default critical damage rate of 0.5.
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::CriticalRate), 0.3f);

    Stop(hero, eAffectorType::CannotAction, 1);
    EXPECT_LT(status.GetValue(eActorStatus::MoveSpeed), 0.001f);
    // The stun is still in force here, so this shows which of the two wins.
    Stop(hero, eAffectorType::CannotMove, 1);
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::MoveSpeed), 0.05f) << "a root counts more than a stun";
    // Longer than both one-second effects, after which the first speed must be back.
    scene.Run(1.5f);
    EXPECT_FLOAT_EQ(status.GetValue(eActorStatus::MoveSpeed), speed);
}

TEST(ActorStatus, HpFollowsItsMaximum) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    ActorStatus& status = *hero.actorStatus;
    const float maxHp = status.GetHP();
    // 200 lost and 100 gained with the maximum leave the hero 100 below the old one.
    status.AddHP(-200);
    const auto more = ChangeActorStatusAffector::Add(hero, eActorStatus::MaxHp, 100);
    EXPECT_FLOAT_EQ(status.GetHP(), maxHp - 100) << "as much more as the maximum";
    status.AddHP(1000);
    EXPECT_FLOAT_EQ(status.GetHP(), maxHp + 100);
    more->SetFinalized();
    // Tells the status that the bonus has ended; the 100 HP above the old maximum then go.
    status.OnChangedStatus(eActorStatus::MaxHp);
    EXPECT_FLOAT_EQ(status.GetHP(), maxHp);
}

TEST(ActorStatus, DiesOnceAndOnlyResurrectionEndsThat) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    ActorStatus& status = *hero.actorStatus;

    MecanimState& state = *hero.actionController->mecanimState;
    state.StartState(int(eMecanimState::DontDie), 0, false, false);
    // Far more than the hero has: HP is clamped to 0 and then set to 1.
    status.AddHP(-100000);
    EXPECT_EQ(status.GetHP(), 1) << "some animations nobody dies in";
    state.EndState(int(eMecanimState::DontDie), 0);

    // With the protecting state over, the one HP left is enough to die of.
    status.AddHP(-1);
    EXPECT_TRUE(status.IsDie());
    ChangeActorStatusAffector::Add(hero, eActorStatus::MaxHp, 100);
    EXPECT_TRUE(status.IsDie()) << "a higher maximum wakes nobody";
    scene.Run(2);
    hero.Resurrect();
    EXPECT_FLOAT_EQ(status.GetHPRatio(), 1);
    scene.Frames(3);
    EXPECT_TRUE(state.IsState(eMecanimState::Idle));
}
