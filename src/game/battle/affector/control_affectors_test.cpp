/*
 * Checks stuns, sleep, casts, charges and several other affectors on one player and one monster.
 * Rows are built in code, given to an actor, and time is run past or just short of their ends; the
 * results are read as animator states, health, or whether an affector is still there. Numbers in
 * the rows are small, so that each expected moment can be worked out from them.
 */
#include "game/battle/affector/control_affectors.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "game/basics/current_scene.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/drop_in.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/monster_ai.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"

namespace {

using Row = AffectorValueLevelTableData;

// Takes the row by value, so a caller's row stays as it was.
Row WithStates(Row row, const std::string& sValue1, const std::string& sValue2 = "") {
    row.sValue1 = sValue1;
    row.sValue2 = sValue2;
    return row;
}

bool Plays(const Actor& actor, const char* stateName) {
    return actor.actionController->animator->GetCurrentStateInfo().IsName(Animator::Hash(stateName));
}

// Has no attacker, so that nobody's strength enters into the damage.
void Strike(Actor& actor, float damage) {
    actor.affectorProcessor->ExcuteAffector(eAffectorType::BaseDamage, TableRow(1), HitOf(nullptr, damage));
}

}  // namespace

class Control : public ::testing::Test {
protected:
    // Declared first because members are built in this order, and the two actors come from it.
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster("Mudeel");

    // Tells about the one monster, since the fixture adds no other.
    static bool IsInBattle() { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }
};

TEST_F(Control, AHitEndsSleepAndHurtsMore) {
    monster.EnableAI(true);
    // The second number is the extra share of the waking hit: 10 damage become 10 * (1 + 1) = 20.
    // No state is named for waking, so it ends in Idle.
    TestFight::Give(monster, eAffectorType::MonsterSleeping, WithStates(TableRow(9, 1), "Dig"));
    fight.Run(1);
    EXPECT_TRUE(Plays(monster, "Dig"));
    EXPECT_FALSE(monster.monsterAI->enabled());
    const float hp = monster.actorStatus->GetHP();
    Strike(monster, 10);
    EXPECT_FLOAT_EQ(monster.actorStatus->GetHP(), hp - 20);
    EXPECT_TRUE(monster.monsterAI->enabled());
    fight.Run(0.3f);
    EXPECT_TRUE(Plays(monster, "Idle"));
}

// The stun begins 0.1 seconds into a drop of 0.3 and remembers a place in the air. Undo must give
// back x and z but keep the height reached since, or the monster would hang there; comparing the
// whole position checks both.
TEST_F(Control, WhoIsStunnedWhileItDropsInStillLands) {
    DropIn(monster, 9, 0.3f, LoadNow("AreaSplash"));
    fight.Run(0.1f);
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                ContinuousAffector::Lasting(1), &monster);
    fight.Run(1.5f);
    EXPECT_EQ(monster.actionController->cachedAnimatorTransform().localPosition(), Vec3(0));
}

TEST_F(Control, CastsAreInterrupted) {
    TestFight::Give(monster, eAffectorType::Cast, WithStates(TableRow(1), "Bite", "Surface"));
    fight.Run(1.2f);
    EXPECT_TRUE(Plays(monster, "Bite"));
    // The first cast ended after 1 second. While one still runs, another would be refused with an
    // error.
    TestFight::Give(monster, eAffectorType::Cast, WithStates(TableRow(1), "Bite", "Surface"));
    Strike(monster, 1);
    fight.Run(0.2f);
    EXPECT_TRUE(Plays(monster, "Surface"));
}

TEST_F(Control, ChargesBreakByDamage) {
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 10000);
    // Breaks at a tenth of the maximum, here 1000 of 10000. The first blow brings exactly that and
    // is expected to leave the charge standing; the single point later breaks it.
    const Row charge = WithStates(TableRow(1, 0.1f), "Bite", "Surface");
    TestFight::Give(monster, eAffectorType::ChargingAction, charge);
    TestFight::Give(monster, eAffectorType::CannotAction, TableRow(1));
    Strike(monster, 1000);
    // Stun and charge both last 1 second, but the stun moves the charge's end to about 2, so at
    // 1.5 it must still run.
    fight.Run(1.5f);
    Log::TakeErrors();  // its screen may not be there yet
    EXPECT_TRUE(monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::ChargingAction))
        << "a stun holds it";
    Strike(monster, 1);
    fight.Run(0.2f);
    EXPECT_TRUE(Plays(monster, "Surface"));
    EXPECT_FALSE(monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::ChargingAction));
}

/// Whoever stood in two burning pools at once used to be reported as an invalid call.
TEST_F(Control, WhatNothingBreaksMayComeFromSeveralSides) {
    Row charge = WithStates(TableRow(1), "Bite", "Surface");
    // Takes the refusal out of its rules. The second one does not renew the time either, so the
    // charge is still over after 1 second.
    charge.iValue1 = 1;
    for (int pool = 0; pool < 2; ++pool) TestFight::Give(monster, eAffectorType::ChargingAction, charge);
    fight.Run(1.2f);
    EXPECT_TRUE(Plays(monster, "Bite"));
}

TEST_F(Control, SomeRiseAgain) {
    const auto resurrect = TestFight::Give(monster, eAffectorType::Resurrect, WithStates(TableRow(0.5f), "Surface"));
    Strike(monster, 1e9f);
    fight.Run(1);
    EXPECT_TRUE(Plays(monster, "Surface"));
    // Lying dead it still counts as a live monster, which keeps the fight from ending before it
    // rises.
    EXPECT_TRUE(IsInBattle());
    resurrect->SendInfo("resurrectFinish");
    EXPECT_EQ(monster.actorStatus->GetHPRatio(), 1);
    Strike(monster, 1e9f);
    EXPECT_FALSE(IsInBattle()) << "but only once";
}

TEST_F(Control, WhoWasToRiseAgainLeavesAFightThatIsCalledOff) {
    TestFight::Give(monster, eAffectorType::Resurrect, WithStates(TableRow(0.5f), "Surface"));
    Strike(monster, 1e9f);
    // Called while it waits to rise, so leaving has to take it off the list as well.
    monster.LeaveBattle();
    EXPECT_FALSE(IsInBattle());
}

TEST_F(Control, WillIsAQuestionOfStrength) {
    TestFight::Give(player, eAffectorType::ImmortalWill, TableRow(-1, 1));
    int survived = 0;
    // About 409 of 500 should survive. Chance alone strays by some 9, so a tolerance of 40 leaves
    // room for bad luck and still notices another formula.
    for (int i = 0; i < 500; ++i) survived += ImmortalWillAffector::CheckImmortal(*player.affectorProcessor);
    EXPECT_NEAR(survived, 500 * 4.5f / 5.5f, 40);
    Row always = TableRow(-1);
    always.iValue1 = 1;
    TestFight::Give(player, eAffectorType::ImmortalWill, always);
    // Several blows, as one survival could still be luck; each leaves him at 1 HP.
    for (int i = 0; i < 4; ++i) Strike(player, 1e9f);
    EXPECT_EQ(player.actorStatus->GetHP(), 1);
}

/// Sure, seen, with time to get away, and then not again before the next fight.
TEST_F(Control, WhoRefusesToFallIsRescuedOnceInEachFight) {
    const auto beginFight = [&] {
        CallAffectorValueAffector::OnEvent(*player.affectorProcessor, CallAffectorValueAffector::OnStartStage);
    };
    const auto strikeDown = [&] {
        // Sets the health first, so that each round starts alike whatever the last one left.
        player.actorStatus->SetHpRatio(0.1f);
        Strike(player, 1e9f);
    };
    player.skillProcessor->AddLevelPack("LastLight", false, 1);
    for (int fights = 0; fights < 3; ++fights) {
        beginFight();
        // Two beginnings and one rescue. If they added up, the spare one would save him from the
        // last blow of the third round, where he has to die.
        if (fights == 1) beginFight();  // one that nobody needed is not kept
        fight.Run(1);
        strikeDown();
        const float left = player.actorStatus->GetHPRatio();
        EXPECT_NEAR(left, 0.3f, 0.01f);
        fight.Run(1);
        Strike(player, 1e9f);
        player.affectorProcessor->ExcuteAffector(eAffectorType::CollisionDamage, TableRow(1e9f), HitOf(nullptr, 1));
        EXPECT_EQ(player.actorStatus->GetHPRatio(), left) << "nothing hurts him";
        // With the second before, this makes 3.5 seconds since the rescue, enough for the
        // protection to be over.
        fight.Run(2.5f);
        if (fights == 2) strikeDown();
    }
    EXPECT_TRUE(player.actorStatus->IsDie());
}

TEST_F(Control, OtherAttacksInTurn) {
    AffectorProcessor& own = *player.affectorProcessor;
    // Writes one character for each attack: a dot for the usual one, 3 for the third, c for a
    // charged one. It asks both affectors first and reports the attack to both afterwards, so what
    // they count or use up shows from the next attack on.
    const auto attacks = [&](int count) {
        std::string attacked;
        for (int i = 0; i < count; ++i) {
            int hash = 0;
            ChangeAttackStateAffector::CheckChange(own, hash);
            ChangeAttackStateByTimeAffector::CheckChange(own, hash);
            attacked += hash == 0 ? '.' : hash == Animator::Hash("Third") ? '3' : 'c';
            ChangeAttackStateAffector::OnEventNormalAttack(own);
            ChangeAttackStateByTimeAffector::OnEventNormalAttack(own);
        }
        return attacked;
    };
    Row third = WithStates(TableRow(-1), "Third", "Ready");
    third.iValue1 = 3;
    third.iValue3 = 1;
    TestFight::Give(player, eAffectorType::ChangeAttackState, third);
    EXPECT_EQ(attacks(7), "..3..3.");
    // With the mark named in sValue2, the start of a stage makes the very first attack a third
    // one; then the count goes on as before.
    DefaultContainerAffector::Mark(player, "Ready", -1);
    ChangeAttackStateAffector::OnEventStartStage(own);
    EXPECT_EQ(attacks(4), "3..3");
    ChangeAttackStateAffector::CheckBulletBoost(own);
    // After the boost five come in a row, and then the usual count is back with two plain ones.
    EXPECT_EQ(attacks(7), "33333..");

    TestFight::Give(player, eAffectorType::ChangeAttackStateByTime, WithStates(TableRow(0, 0.5f), "Charged"));
    ChangeAttackStateAffector::OnEventStartStage(own);
    // Uses up the attack that the new stage made ready, so that the count starts from nothing.
    attacks(1);
    fight.Run(1);
    EXPECT_EQ(attacks(1), ".") << "standing charges nothing";
    TestFight::SetState(player, eMecanimState::Move);
    // Longer than the 0.5 seconds that a charge takes. The plain attack before was the first of
    // the count, the charged one is the second, so a third follows: c3.
    fight.Run(0.6f);
    EXPECT_EQ(attacks(2), "c3");
}

TEST_F(Control, AChargeIsShownOnlyWhereItCanBeUsed) {
    BattleInstanceManager::instance().playerActor = &player;
    TestFight::Give(player, eAffectorType::ChangeAttackStateByTime, WithStates(TableRow(-1, 0.5f), "Charged"));
    TestFight::SetState(player, eMecanimState::Move);
    // One affector lives through both rounds, so the display has to follow the flag while it runs
    // and not just when it starts.
    for (const bool isHarbour : {true, false}) {
        CurrentScene::instance().lobby = isHarbour;
        fight.Run(0.1f);
        EXPECT_EQ(PlayerIgnoreEvadeCanvas::IsShown(), !isHarbour);
    }
}

TEST_F(Control, LightMakesMonstersTouchable) {
    const auto darken = [&] { TestFight::Give(monster, eAffectorType::OnOffCollider, TableRow(-1), false); };
    darken();
    AffectorProcessor& own = *monster.affectorProcessor;
    EXPECT_TRUE(OnOffColliderAffector::IsActive(own));
    EXPECT_TRUE(OnOffColliderAffector::OnLight(own, 1));
    EXPECT_FALSE(OnOffColliderAffector::IsActive(own));
    fight.Run(0.7f);
    // Light of 1 second, renewed after 0.7: 1.4 seconds after the first it still holds, and 1.2
    // after the second it is gone.
    OnOffColliderAffector::OnLight(own, 1);
    fight.Run(0.7f);
    EXPECT_FALSE(OnOffColliderAffector::IsActive(own));
    fight.Run(0.5f);
    EXPECT_TRUE(OnOffColliderAffector::IsActive(own));
    OnOffColliderAffector::OnLight(own, 1);
    darken();
    EXPECT_TRUE(OnOffColliderAffector::IsActive(own)) << "given again it puts the light out";
}
