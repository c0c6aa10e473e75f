/*
 * Tests of status, healing and chaining affectors on whole actors in a small fight. TableRow's
 * numbers go to fValue1 up to fValue4 in order; other columns are set by name. TestFight::Give
 * applies a row, Run lets time pass, and the static event methods are called directly in place of
 * real hits or kills. Within a test the steps build on each other, so the expected HP depends on
 * all that came before.
 */
#include "game/battle/affector/status_affectors.h"

#include "engine/core/scene.h"
#include "engine/movement/base_character_controller.h"
#include "engine/render/effects/particle_system.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/skill_processor.h"

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

}  // namespace

// HP rises along with its maximum but is only capped when that falls. At 90 of 100, a bonus of 50
// gives 140 of 150; once the bonus ends, 140 is cut to 100 and not lowered to 90.
TEST(StatusAffectors, HpFollowsItsMaximum) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    ActorStatus& status = *player.actorStatus;
    TestFight::SetStatus(player, eActorStatus::MaxHp, 100);
    status.AddHP(-10);
    Row more = TableRow(1, 50);
    // Two hits end it. No time passes in this test, so the duration of 1 plays no part.
    more.iValue2 = 2;
    TestFight::Give(player, ChangeActorStatus, more);
    EXPECT_EQ(status.GetHP(), 140);
    for (int i = 0; i < 2; ++i) ChangeActorStatusAffector::OnDamage(*player.affectorProcessor);
    EXPECT_EQ(status.GetHP(), 100) << "the second hit ended it";
    // Whoever ends it himself puts another one in its place.
    const auto pack = TestFight::Give(player, ChangeActorStatus, TableRow(-1, 50));
    // The new pack made it 150 of 150, so this leaves 120.
    status.AddHP(-30);
    // ActorStatus isn't told, so it still reckons with 150. The next bonus makes 160 and HP gains
    // only the 10 between them: 130. Had it been told, HP would have been cut to 100 and then
    // raised by the whole 60.
    pack->SetFinalized();
    TestFight::Give(player, ChangeActorStatus, TableRow(-1, 60));
    EXPECT_EQ(status.GetHP(), 130);
}

// Two attack bonuses that depend on the owner: one on his state, one on his distance from the
// zone's centre. Each is read through ActorStatus, which has to ask anew every time.
TEST(StatusAffectors, ByPlaceAndWay) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    const auto attack = [&] { return player.actorStatus->GetValue(eActorStatus::AttackAddRate); };
    TestFight::Give(player, OnMoveBuff, TableRow(-1, 0, 0.2f));
    EXPECT_EQ(attack(), 0);
    TestFight::SetState(player, eMecanimState::Move);
    EXPECT_EQ(attack(), 0.2f);
    // Ends the bonus of 0.2, so that what follows measures the zone alone.
    TestFight::SetState(player, eMecanimState::Move, false);

    TestFight::Give(player, PositionBuff, TableRow(-1, 3, 0.5f), false);
    // 2.9 metres along the ground is inside the radius of 3. With the height of 7 counted in, he
    // would be far outside.
    player.transform().SetPosition({2.9f, 7, 0});
    EXPECT_EQ(attack(), 0.5f) << "height does not matter";
    player.transform().SetPosition({3.1f, 0, 0});
    EXPECT_EQ(attack(), 0);
    // Given again at 3.1, the zone takes its centre from there, so the same spot now counts as
    // inside.
    TestFight::Give(player, PositionBuff, TableRow(-1, 3, 0.5f), false);
    EXPECT_EQ(attack(), 0.5f) << "the zone has come along";
    // He still stands in the middle of the zone, so only its removal can bring the value to 0.
    BattleInstanceManager::instance().FinalizeAllPositionBuffAffector(true);
    EXPECT_EQ(attack(), 0);
}

TEST(StatusAffectors, WhoIsSwappedInAgainWalksInHisMist) {
    BattleScene scene;
    PlayerActor& dorrie = scene.AddHero("Actor0104");
    scene.Frames(1);
    dorrie.skillProcessor->AddLevelPack("NeverStandStill", false, 0);
    // Looks among the scene's roots for a mist that is active and also emitting. One that is
    // merely still there, with its particles stopped, doesn't count.
    const auto isShown = [&] {
        scene.Frames(1);
        // Set anew on each call, as the mist belongs to walking and he has been away before the
        // second one.
        TestFight::SetState(dorrie, eMecanimState::Move);
        scene.Frames(2);
        return std::any_of(Scene::roots().begin(), Scene::roots().end(), [](const SceneObject* root) {
            return root->name == "WalkingMist" && root->activeSelf() &&
                   root->GetInChildren<ParticleSystem>()->emission();
        });
    };
    EXPECT_TRUE(isShown());
    // Switching the object off and on is the swap. The 3 seconds between give the affector time to
    // be undone, so the second check needs it to start again.
    dorrie.object().SetActive(false);
    scene.Run(3);
    dorrie.object().SetActive(true);
    EXPECT_TRUE(isShown());
}

// Of the 2 real seconds, the first Run uses 1, the pause none and the next 0.9, so the world is
// still slow with 0.1 left. The last 0.2 ends it.
TEST(StatusAffectors, TheWorldSlowsDownInRealTime) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    // Kept to compare at the end, since the affector replaces this speed while it lasts.
    const float angularSpeed = player.baseCharacterController->angularSpeed;
    TestFight::Give(player, TimeSlow, TableRow(2, 0.25f));
    fight.Run(1);
    Time::SetScale(0.000001f);  // the pause menu of the character who has it
    fight.Run(5);
    // Five seconds of pause are longer than the whole effect, yet it has neither ended nor touched
    // the pause's time scale.
    EXPECT_LT(Time::scale(), 0.001f);
    // Leaving the pause means going back to the slowed speed, not to 1; from here the countdown
    // goes on.
    Time::SetScale(0.25f);
    fight.Run(0.9f);
    EXPECT_EQ(Time::scale(), 0.25f);
    fight.Run(0.2f);
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_EQ(player.baseCharacterController->angularSpeed, angularSpeed);
}

TEST(HealAffectors, AtOnceAndBitByBit) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    ActorStatus& status = *player.actorStatus;
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    status.AddHP(-900);
    HitParameter hit;
    hit.statusStructForHitObject.damage = 40;
    // The three shares add up: 0.5 gives 50, 0.1 of the maximum of 1000 gives 100, and 0.25 of the
    // 40 damage gives 10.
    const Row heal = TableRow(0, 0.5f, 0.1f, 0.25f);
    player.affectorProcessor->ExcuteAffector(Heal, heal, hit);
    EXPECT_EQ(status.GetHP(), 100 + 50 + 100 + 10);
    // Each second heals 0.01 of 1000, which is 10. After 2.5 seconds two have come, 260 to 280.
    // The third comes at 3, and the duration of 3.5 leaves no room for a fourth, however long the
    // fight runs on.
    TestFight::Give(player, HealOverTime, TableRow(3.5f, 1, 0.01f));
    fight.Run(2.5f);
    EXPECT_EQ(status.GetHP(), 280);
    fight.Run(3);
    EXPECT_EQ(status.GetHP(), 290);
}

// Healing by hits has a ceiling. At the hundredth of the damage measured in ForWhatHappens, a
// single hit of a million would give 10000 HP, yet sixty of them at one moment must bring less
// than 100.
TEST(HealAffectors, NobodyHealsFasterByHisHitsThanFoesOfOpenWaterStrike) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    player.actorStatus->SetHpRatio(0.5f);
    TestFight::Give(player, Vampire, TableRow(-1, 0, 0, 1));
    constexpr int kHitsOfAFewSeconds = 60;
    for (int hits = 0; hits < kHitsOfAFewSeconds; ++hits) VampireAffector::OnHit(*player.affectorProcessor, 1e6f);
    EXPECT_GT(player.actorStatus->GetHPRatio(), 0.5f);
    EXPECT_LT(player.actorStatus->GetHPRatio(), 0.6f);
}

TEST(HealAffectors, WhoHealsByWinningGetsNothingForMereHits) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    player.actorStatus->SetHpRatio(0.5f);
    // Applied by its name, so the test covers the numbers in the table and not a row of its own.
    player.affectorProcessor->ApplyAffectorValue("PerkLeech", HitOf(&player, 1));
    VampireAffector::OnHit(*player.affectorProcessor, 1000);
    EXPECT_FLOAT_EQ(player.actorStatus->GetHP(), 500) << "a long fight against a boss would heal all that he does";
    // A kill brings about 10 HP, a hundredth of the maximum, where the hit of 1000 brought
    // nothing.
    VampireAffector::OnKill(*player.affectorProcessor);
    EXPECT_NEAR(player.actorStatus->GetHP(), 510, 0.1f);
}

TEST(HealAffectors, ForWhatHappens) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    ActorStatus& status = *player.actorStatus;
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    status.AddHP(-500);
    // Strengths add up ever more slowly: half a fiftieth of the damage, then two thirds.
    TestFight::Give(player, Vampire, TableRow(-1, 0, 0, 1));
    // Half of a fiftieth of 200 is 2 HP.
    VampireAffector::OnHit(*player.affectorProcessor, 200);
    EXPECT_FLOAT_EQ(status.GetHP(), 502);
    TestFight::Give(player, Vampire, TableRow(-1, 0, 0, 1));
    // With both, two thirds of a fiftieth of 300 is 4 HP, and not the 6 that plain adding would
    // give.
    VampireAffector::OnHit(*player.affectorProcessor, 300);
    EXPECT_FLOAT_EQ(status.GetHP(), 506);

    // Whoever strikes the monster is healed, but not again at once.
    Row reward = TableRow(0, 2, 0.1f);
    // Runs on the monster, but the hit names the player, and he gets the HP. All three fall in the
    // same moment, so only one heals: 0.1 of 1000, from 506 to 606.
    for (int i = 0; i < 3; ++i) monster.affectorProcessor->ExcuteAffector(HealForAttacker, reward, HitOf(&player, 1));
    EXPECT_FLOAT_EQ(status.GetHP(), 606);
    // Just longer than the wait of 2 seconds in the row, so the next one heals again.
    fight.Run(2.1f);
    monster.affectorProcessor->ExcuteAffector(HealForAttacker, reward, HitOf(&player, 1));
    EXPECT_FLOAT_EQ(status.GetHP(), 706);

    // One ultimate a stage is free.
    TestFight::Give(player, PaybackSpFull, TableRow(-1));
    AffectorProcessor& own = *player.affectorProcessor;
    // Having the affector isn't enough: the start of a stage makes it ready, and the first
    // ultimate uses that up.
    EXPECT_FALSE(PaybackSpFullAffector::OnUseUltimateSp(own));
    PaybackSpFullAffector::OnEventStartStage(own);
    EXPECT_TRUE(PaybackSpFullAffector::OnUseUltimateSp(own));
    EXPECT_FALSE(PaybackSpFullAffector::OnUseUltimateSp(own));
}

TEST(HealAffectors, TheReturnValveDoesWhatItsCardSays) {
    TestFight fight;
    PlayerActor& marrit = fight.AddPlayer("Actor1002", "Marrit");
    marrit.skillProcessor->AddLevelPack("ReturnValve", false, 0);
    // Searches for a seed whose first value lies within 0.004 of the wanted draw, then gives it to
    // the global generator right before the hit. SP is emptied first, so the ratio returned is
    // what this hit alone has filled.
    const auto filledBy = [&](float draw) {
        std::uint64_t seed = 1;
        while (std::abs(Random(seed).Value() - draw) > 0.004f) ++seed;
        Random::global().SetSeed(seed);
        marrit.actorStatus->SetSpRatio(0);
        HealSpOnHitAffector::OnHit(*marrit.affectorProcessor);
        return marrit.actorStatus->GetSPRatio();
    };
    EXPECT_FLOAT_EQ(filledBy(0.99f), 0.085f);
    fight.Run(6.9f);
    // At 6.9 seconds the wait of 7 isn't over, so nothing is filled; 0.2 seconds later it works
    // again.
    EXPECT_EQ(filledBy(0.01f), 0);
    fight.Run(0.2f);
    EXPECT_FLOAT_EQ(filledBy(0.99f), 0.085f);
    const LevelPackTableData& valve = *TableDataManager::instance().FindLevelPackTableData("ReturnValve");
    // The card's text must name both numbers in each language, so a translation can't fall behind
    // the table.
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const char* number : {"8%", "7"})
            EXPECT_NE(DescribeLevelPack(valve).find(number), std::string::npos) << language << number;
    }
}

TEST(ChainingAffectors, CallsForEvents) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer("Actor1002", "Marrit");
    AffectorProcessor& own = *player.affectorProcessor;
    // Counts the status bonuses that live on the player, which shows how often the call has gone
    // out.
    const auto count = [&] {
        int live = 0;
        own.ForEach<ChangeActorStatusAffector>([&](const auto&) { ++live; });
        return live;
    };
    Row onKill = TableRow(-1);
    // One call only: after the kill the caller itself is gone, as the last check of this part
    // shows.
    onKill.iValue2 = 1;
    onKill.iValue3 = CallAffectorValueAffector::OnKill;
    onKill.sValue2 = "PerkHaste";
    TestFight::Give(player, CallAffectorValue, onKill);
    // Another event than the row's, so it must neither call nor use up the single call.
    CallAffectorValueAffector::OnEvent(own, CallAffectorValueAffector::OnHit, 5);
    EXPECT_EQ(count(), 0);
    CallAffectorValueAffector::OnEvent(own, CallAffectorValueAffector::OnKill);
    EXPECT_EQ(count(), 1);
    EXPECT_FALSE(own.IsContinuousAffectorType(CallAffectorValue));

    // What a skill strikes by itself doesn't bring the next.
    Row eachThird = TableRow(-1, 3);
    eachThird.iValue3 = CallAffectorValueAffector::OnStrike;
    eachThird.sValue2 = "PerkThickCoat";
    TestFight::Give(player, CallAffectorValue, eachThird);
    HitParameter hit = HitOf(&player, 1);
    MonsterActor& foe = fight.AddMonster();
    const auto strike = [&](bool isOwn) {
        hit.statusStructForHitObject.normalAttack = isOwn;
        foe.affectorProcessor->ExcuteAffector(BaseDamage, TableRow(1), hit);
        return own.IsContinuousAffectorType(ReduceDamage);
    };
    // Four strikes, but just two of them count. If the others counted too, the third of these
    // would already bring the coat.
    for (const bool isOwn : {true, false, true, false}) EXPECT_FALSE(strike(isOwn));
    EXPECT_TRUE(strike(true));
    // Taken off again, since the next part tests for the same ReduceDamage.
    own.GetFirstContinuousAffector(ReduceDamage)->SetFinalized();

    // A share of HP is no duration.
    Row atThird = TableRow(0.3f);
    atThird.iValue3 = CallAffectorValueAffector::HpRate;
    atThird.sValue2 = "PerkThickCoat";
    TestFight::Give(player, CallAffectorValue, atThird);
    // Longer than 0.3 seconds: had fValue1 been taken for a duration, the affector would be gone
    // before HP falls.
    fight.Run(1);
    // Half of full HP is 0.5, still above 0.3. Half of that is 0.25, and only then does the call
    // come.
    player.actorStatus->AddHP(-player.actorStatus->GetHP() * 0.5f);
    EXPECT_FALSE(own.IsContinuousAffectorType(ReduceDamage));
    player.actorStatus->AddHP(-player.actorStatus->GetHP() * 0.5f);
    EXPECT_TRUE(own.IsContinuousAffectorType(ReduceDamage));
}

TEST(ChainingAffectors, MonstersGiveToTheOthers) {
    TestFight fight;
    fight.AddPlayer();
    MonsterActor& giver = fight.AddMonster("Lampwisp");
    MonsterActor& same = fight.AddMonster("Lampwisp");
    Row gift = TableRow();
    gift.sValue2 = "LampwispCheer";
    MonsterActor& other = fight.AddMonster("Puddle");
    giver.affectorProcessor->ExcuteAffector(GiveAffectorValue, gift, HitOf(&giver, 1));
    EXPECT_EQ(other.actorStatus->GetValue(eActorStatus::AttackAddRate), 0.25f);
    // The second Lampwisp goes without: the gift passes over the giver's own kind.
    EXPECT_EQ(same.actorStatus->GetValue(eActorStatus::AttackAddRate), 0);
}

// Two cuckoos said the same for eight seconds.
TEST(ChainingAffectors, WhatMonstersGiveIsToldOnceInAFight) {
    TestFight fight;
    fight.AddPlayer();
    BattleManager::instance();
    fight.AddMonster("Puddle");
    Row gift = TableRow();
    gift.sValue1 = "MonsterHint_Cuckoo";
    gift.sValue2 = "CuckooHurries";
    float seconds = 0;
    // Four givers, each followed by 2 seconds of fight. A toast for each could fill most of the 8
    // seconds, while a single one stays under 3.
    for (int call = 0; call < 4; ++call) {
        MonsterActor& giver = fight.AddMonster("Cuckoo");
        giver.affectorProcessor->ExcuteAffector(GiveAffectorValue, gift, HitOf(&giver, 1));
        // Adds a tenth only when the toast is up after that step, so the sum is the time it was
        // visible.
        for (int i = 0; i < 20; ++i, seconds += 0.1f * float(BattleToastCanvas::IsShown())) fight.Run(0.1f);
    }
    EXPECT_GT(seconds, 1);
    EXPECT_LT(seconds, 3);
}
