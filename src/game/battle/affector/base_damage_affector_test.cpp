/*
 * Sends hits through the affector processor of actors in a TestFight and checks how much HP they
 * cost. Struck measures one hit; the tests around it set up rows, lasting effects, the place and
 * the actors' status, and then compare the loss with a worked-out number or with a share of the
 * bar. The place is set through shared instances such as StageManager and PlayerData, so it has to
 * be chosen before the hit. Limits on heroes remember recent blows, which is why many tests let
 * 4.1 seconds pass between two that are to count separately.
 */
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/battle/affector/damage_affectors.h"

#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/growth_promise.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/targeting_processor.h"

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

// Gives the net change of HP over the whole call, so what limits, protections and effects do to
// the defender is included. Healing within the call would make it smaller or even negative.
float Struck(Actor& defender, const Row& row, const HitParameter& hit, eAffectorType type = BaseDamage) {
    const float before = defender.actorStatus->GetHP();
    defender.affectorProcessor->ExcuteAffector(type, row, hit);
    return before - defender.actorStatus->GetHP();
}

/// Endless, with a value.
Row Lasting(float fValue2, float fValue3 = 0, float fValue4 = 0) {
    // The -1 is what makes it endless; the arguments fill the slots from fValue2 on, each in the
    // place that its name says.
    return TableRow(-1, fValue2, fValue3, fValue4);
}

// Takes the row by value and gives back the changed copy, so calls can be nested to fill several
// slots and the row passed in stays as it was.
Row With(Row row, int Row::*slot, int value) {
    row.*slot = value;
    return row;
}

}  // namespace

// Puts nearly every factor for a monster into one blow, so a step of Strike that is lost or
// counted twice shows up. The HP of 10000 are far more than the blow takes.
TEST(Damage, EverythingTogetherOnAMonster) {
    TestFight fight;
    StageManager::instance().playChapter = 4;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 10000);
    TestFight::Give(monster, MonsterSleeping, Lasting(0.2f));
    TestFight::Give(monster, EnlargeDamage, Lasting(0.5f));
    TestFight::Give(player, AddAttackByHp, With(Lasting(0.3f, 0.9f), &Row::iValue1, 2));
    TestFight::Give(player, AddCriticalDamageByTargetHp, Lasting(5));  // nothing on an unhurt one

    HitParameter hit = HitOf(&player, 100);
    // The snapshot is copied, changed and put back into the hit, instead of altering the one that
    // HitOf has made. A critical rate of 1 takes chance out of the result.
    const auto status = std::make_shared<StatusBase>(*hit.statusBase);
    status->Set(eActorStatus::CriticalRate, 1);
    status->Set(eActorStatus::CriticalDamageAddRate, 0.5f);
    status->Set(eActorStatus::NormalMonsterDamageIncreaseAddRate, 0.4f);
    hit.statusBase = status;
    hit.statusStructForHitObject.monsterThroughAddCountByLevelPack = 1;
    hit.statusStructForHitObject.monsterThroughIndex = 1;

    const float gap = TableDataManager::instance().FindChapterTableData(4)->standardPowerLevel - 1;
    const float powerGap = BaseDamageAffector::AdjustAttackByStandardPowerLevel_Player(gap);
    // In order: attack times weight is 200, the critical doubles it to 400, and the gap divides.
    // Then come 1.4 for normal monsters, 1.2 for sleep, 0.55 for having passed through one, 1.5
    // for enlarged damage and 1.3 for high HP. Without the gap that makes about 720.7.
    const float expected = 100 * 2 * (1 + 0.5f + 0.5f) / powerGap * 1.4f * 1.2f * 0.55f * 1.5f * 1.3f;
    EXPECT_NEAR(Struck(monster, TableRow(2), hit), expected, 0.1f);
    EXPECT_FALSE(monster.affectorProcessor->IsContinuousAffectorType(MonsterSleeping)) << "it should be awake";
}

TEST(Damage, WhatIsMadeForBossesOnlyStrikesThemHarder) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    for (const bool isBoss : {false, true}) {
        MonsterActor& monster = fight.AddMonster();
        monster.bossMonster = isBoss;
        TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
        // The 2 is fValue2, which is added as a rate for bosses only: 100 * (1 + 2) = 300. The
        // text in sValue4 forbids criticals, which would blur the comparison.
        Row row = TableRow(1, 2);
        row.sValue4 = "never critical";
        EXPECT_NEAR(Struck(monster, row, HitOf(&player, 100)), isBoss ? 300 : 100, 1);
    }
}

TEST(Damage, TheFirstBossOutlivesAnUltimate) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& boss = fight.AddMonster();
    boss.bossMonster = true;
    TestFight::SetStatus(boss, eActorStatus::MaxHp, 1000);
    StageManager::instance().playChapter = 0;
    // Five blows of 500 would be 2500 against 1000 HP. More than 600 have to remain, so all of
    // them together may take less than 400.
    for (int hits = 0; hits < 5; ++hits) Struck(boss, TableRow(1), HitOf(&player, 500));
    EXPECT_GT(boss.actorStatus->GetHPRatio(), 0.6f);
}

/// Each blow took the most that one may take, whatever somebody had paid for his health.
TEST(Damage, HealthIsFeltOnOpenWaterHoweverHardFoesStrike) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    const TableDataManager& tables = TableDataManager::instance();
    const int chapter = StageManager::instance().playChapter = tables.GetGlobalConstantInt("ChaosChapterLimit");
    StageManager::instance().playStage = 2;
    MonsterActor& boss = fight.AddMonster();
    boss.bossMonster = true;
    // Returns the share of the bar that one blow takes. The bar is filled after max HP has
    // changed, so each call starts from an unhurt hero whatever the one before has done.
    const auto takes = [&](float attack, float maxHp) {
        fight.Run(4.1f);  // what came before is forgotten
        TestFight::SetStatus(hero, eActorStatus::MaxHp, maxHp);
        hero.actorStatus->SetHpRatio(1);
        return Struck(hero, TableRow(1), HitOf(&boss, attack)) / maxHp;
    };
    constexpr float kLevel = 1.6f, kWithTools = 8;  // times as much HP; the second also with the Almanac
    hero.actorStatus->powerLevel = 99;
    EXPECT_NEAR(takes(500, 1000), 0.17f, 0.01f) << "who has outgrown the lamp";
    // 0.17 of 1000 HP is 170, and 0.12 of 1600 is 192. The blow takes more in HP but a smaller
    // part of the bar, and that part is what has to be felt.
    EXPECT_NEAR(takes(500, 1000 * kLevel), 0.12f, 0.01f) << "and has bought a level more";
    for (int lamp = OpenWater::kWater; lamp <= OpenWater::LastLamp(); lamp += OpenWater::kWater) {
        StageManager::instance().playStage = lamp;
        // The hero gets just the level that this lamp asks for, and the foe the attack from its
        // table. One blow has to leave a quarter of the usual bar, and a level more of HP has to
        // save at least another 1.5 percent of it.
        const int level = hero.actorStatus->powerLevel = OpenWater::LevelToWin(lamp);
        const float attack = tables.FindStageTableData(chapter, lamp, true)->standardAtk;
        const float usual = kWithTools * tables.FindPowerLevelTableData(level)->hp;
        EXPECT_LT(takes(attack, usual), 0.75f) << lamp;
        EXPECT_LT(takes(attack, kLevel * usual), takes(attack, usual) - 0.015f) << lamp;
    }
}

/// Foes of late roads strike for a hundred times what anybody bears, and each blow took the same from everybody.
TEST(Damage, HealthThatSomebodyHasBoughtIsFeltOnEachRoad) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    hero.actorStatus->powerLevel = 99;
    const TableDataManager& tables = TableDataManager::instance();
    MonsterActor& foe = fight.AddMonster("Mudskip");
    MonsterActor& outgrown = fight.AddMonster("Buoy");
    outgrown.actorId = "KnownBuoy";
    const auto takes = [&](MonsterActor& attacker, int lamp, float maxHp) {
        fight.Run(4.1f);  // what came before is forgotten
        // Takes the table row of the lamp as the fight's stage, so that the attack is the one
        // really met there and not a made-up number.
        fight.stage = *tables.FindStageTableData(StageManager::instance().playChapter, lamp, false);
        TestFight::SetStatus(hero, eActorStatus::MaxHp, maxHp);
        return Struck(hero, TableRow(1), HitOf(&attacker, fight.stage.standardAtk)) / maxHp;
    };
    for (const int road : {4, 9, 12, 16}) {
        StageManager::instance().playChapter = road;
        const int level = tables.FindChapterTableData(road)->arrivalPowerLevel;
        const float before = tables.FindPowerLevelTableData(level)->hp,
                    now = tables.FindPowerLevelTableData(level + 1)->hp;
        // One level more of HP has to save over a fifth: if a blow took 0.2 of the bar before, it
        // may now take less than 0.16. The next line wants the eighth lamp to take more than one
        // and a half times what the first does.
        EXPECT_LT(takes(foe, 2, now), 0.8f * takes(foe, 2, before)) << road;
        EXPECT_LT(1.5f * takes(foe, 1, before), takes(foe, 8, before)) << road << " gets harder";
        EXPECT_LT(takes(outgrown, 2, before), 0.05f) << road;
    }
}

TEST(Damage, OnOpenWaterDangerBuildsHoweverWeakSomebodyIs) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    MonsterActor& foe = fight.AddMonster();
    // The foe loses one HP before the time runs. The ASSERT below makes sure that fury has really
    // grown, or the limits would be tried out on a calm one.
    foe.actorStatus->AddHP(-1);
    fight.Run(25);
    ASSERT_GT(foe.fury(), 1.5f);
    const HitParameter hit = HitOf(&foe, 1e9f);
    // Nine blows without any time between them may take less than 600 of 1000 HP together. The two
    // further down are 4.1 seconds apart, so each counts as a mistake of its own.
    for (int hits = 0; hits < 9; ++hits) Struck(hero, TableRow(1), hit);
    EXPECT_GT(hero.actorStatus->GetHPRatio(), 0.4f) << "all at once";
    hero.actorStatus->SetHpRatio(1);
    for (int hits = 0; hits < 2; ++hits) {
        fight.Run(4.1f);
        Struck(hero, TableRow(1), hit);
    }
    EXPECT_FALSE(hero.actorStatus->IsDie()) << "two mistakes";
}

TEST(Damage, OnOpenWaterABossLeavesFiveMistakesHoweverLongTheFight) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    StageManager::instance().playStage = 2;
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    hero.actorStatus->powerLevel = 99;
    MonsterActor& boss = fight.AddMonster("OldBollard");
    boss.actorStatus->AddHP(-1);
    // The times add up, so the blows fall about 1, 41 and 101 seconds into the fight, and the
    // share has to stay the same. Five of 0.17 leave 0.15 of the bar; a sixth would end him.
    const struct { float seconds, share; } blows[] = {{1, 0.17f}, {40, 0.17f}, {60, 0.17f}};
    for (const auto& blow : blows) {
        fight.Run(blow.seconds);
        hero.actorStatus->SetHpRatio(1);
        EXPECT_NEAR(Struck(hero, TableRow(1), HitOf(&boss, 500)) / 1000, blow.share, 0.02f) << blow.seconds;
    }
}

// One blow took half of the HP that somebody had, once even all, and the lamp where he turned was the end of every
// walk.
TEST(Damage, OnOpenWaterABlowTakesMoreTheFurtherSomebodyIsBeyondHisBestWalkButNeverEverything) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    StageManager& stage = StageManager::instance();
    stage.playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    MonsterActor& boss = fight.AddMonster();
    boss.bossMonster = true;
    // Makes lamp 17 the best walk so far. The first row below is then within it, and the others
    // are 1, 3 and 19 lamps beyond.
    OpenWater::Remember(17, "");
    float before = 0;
    const struct {
        int lamp;
        float least, most;
    } blows[] = {{17, 0.1f, 0.2f}, {18, 0.25f, 0.28f}, {20, 0.28f, 0.42f}, {36, 0.28f, 0.42f}};
    for (const auto& blow : blows) {
        stage.playStage = blow.lamp;
        fight.Run(4.1f);
        hero.actorStatus->SetHpRatio(1);
        const float share = Struck(hero, TableRow(1), HitOf(&boss, 1e9f)) / 1000;
        // The share before is a lower bound too, so going further can never make a blow lighter.
        // An attack of 1e9 is far above any limit, which means that the limit itself is what gets
        // measured here.
        EXPECT_GE(share, std::max(blow.least, before)) << blow.lamp;
        EXPECT_LE(share, blow.most + 1e-4f) << blow.lamp;
        before = share;
    }
}

TEST(Damage, OnLateRoadsNobodyFallsToThreeBlowsHoweverLongTheFight) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    MonsterActor& boss = fight.AddMonster("OldBollard");
    boss.bossMonster = true;
    boss.actorStatus->AddHP(-1);
    StageManager::instance().playChapter = 11;
    fight.Run(70);
    // After 70 seconds of fight the blow still takes a quarter, 250 of 1000 HP, so three of them
    // leave 250.
    EXPECT_NEAR(Struck(hero, TableRow(1), HitOf(&boss, 1e6f)), 250, 1);
}

TEST(Damage, TheLastBossOfARoadStrikesHardestButNeverTwiceAtOnce) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    MonsterActor& boss = fight.AddMonster("OldBollard");
    boss.bossMonster = true;
    // The attack is so high that the limits alone decide, and the two lamps differ in nothing but
    // the place on the road.
    const HitParameter hit = HitOf(&boss, 1e6f);
    for (const int road : {9, 11}) {
        fight.stage.chapter = StageManager::instance().playChapter = road;
        fight.stage.stage = 1;
        const float usual = Struck(hero, TableRow(1), hit);
        fight.Run(4.1f);
        fight.stage.stage = StageManager::GetMaxStage(road, false);
        hero.actorStatus->SetHpRatio(1);
        const float atTheEnd = Struck(hero, TableRow(1), hit);
        EXPECT_GT(atTheEnd, 1.1f * usual) << road;
        EXPECT_LT(atTheEnd, 301) << road;
        // 1.5 seconds are less than the 4.1 after which a blow is forgotten. The second one, on
        // somebody who has moved, has to be far lighter than the first; the one after the full
        // pause may be heavy again.
        fight.Run(1.5f);
        hero.transform().SetPosition(hero.transform().position() + 2.f * kForward);
        EXPECT_LT(Struck(hero, TableRow(1), hit), 100) << road << ": he has walked away";
        fight.Run(4.1f);
        EXPECT_LT(atTheEnd + Struck(hero, TableRow(1), hit), 900) << road << ": two mistakes";
        // Lets the last blow be forgotten, or it would lighten the first one on the next road.
        fight.Run(4.1f);
    }
}

// Some fell to the fourth lamp, and began the whole road anew.
TEST(Damage, WhoIsNearlyFelledIsSparedUntilTwoThirdsOfARoadAreLit) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    const HitParameter hit = HitOf(&fight.AddMonster(), 1e6f);
    fight.stage.chapter = StageManager::instance().playChapter = 9;
    // Sets lamp and health and waits before each blow, so the two calls in a comparison don't
    // influence each other, in whichever order they are evaluated.
    const auto takes = [&](int lamp, float hp) {
        fight.Run(4.1f);
        fight.stage.stage = lamp;
        hero.actorStatus->SetHpRatio(hp);
        return Struck(hero, TableRow(1), hit);
    };
    // On the sixth lamp a hero with 300 HP has to lose less than half of what one with 900 loses.
    // From the ninth on, health makes no difference any more.
    EXPECT_LT(takes(6, 0.3f), 0.5f * takes(6, 0.9f));
    EXPECT_FLOAT_EQ(takes(9, 0.3f), takes(9, 0.9f));
}

// Rays filled the picture, and one percent of his bar was gone.
TEST(Damage, OnOpenWaterAnUltimateBitesHoweverMuchABossBears) {
    TestFight fight;
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    MonsterActor& boss = fight.AddMonster();
    boss.bossMonster = true;
    HitParameter hit = HitOf(&fight.AddPlayer(), 100);
    float shares[2];
    // The bosses bear 500 and 20000 plain blows, so they have 50000 and 2000000 HP. Against the
    // 180 of WeighUltimate that gives factors of about 2.8 and 111. Before other factors, both
    // lose the same 1/180 of the bar.
    for (const float blows : {500.f, 20000.f}) {
        TestFight::SetStatus(boss, eActorStatus::MaxHp, blows * 100);
        boss.actorStatus->SetHpRatio(1);
        hit.statusStructForHitObject.ultimate = false;
        const float usual = Struck(boss, TableRow(1), hit);
        hit.statusStructForHitObject.ultimate = true;
        // The comparison serves as the index: false, thus 0, for the first boss and true, thus 1,
        // for the second.
        shares[blows > 500] = Struck(boss, TableRow(1), hit) / (blows * 100);
        EXPECT_GT(shares[blows > 500] * blows * 100, 2 * usual) << blows;
    }
    EXPECT_NEAR(shares[1], shares[0], 0.001f);
}

TEST(Damage, TheGroundHurtsAsMuchMoreAsWhoHasSetItOnFireStrikesHarder) {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TestFight::SetStatus(hero, eActorStatus::MaxHp, 1000);
    MonsterActor& foe = fight.AddMonster();
    const HitParameter hit = HitOf(&foe, 50);
    // Both slots stay the same for the two strikes, so that only the fury that has grown in
    // between can explain a difference.
    const Row burns = With(With(TableRow(1), &Row::iValue1, 1), &Row::iValue2, 1);
    const float fresh = Struck(hero, burns, hit, CollisionDamage);
    foe.actorStatus->AddHP(-1);
    fight.Run(25);
    ASSERT_GT(foe.fury(), 1.5f);
    // If the fire took 50 while the foe was fresh, a fury of 1.6 has to make it 80. The factor is
    // read from the foe, since only its lower bound is known.
    EXPECT_NEAR(Struck(hero, burns, hit, CollisionDamage), foe.fury() * fresh, 1);
}

TEST(Damage, ABossTakesHisTimeUntilHisRoadIsWon) {
    TestFight fight;
    MonsterActor& boss = fight.AddMonster();
    boss.bossMonster = true;
    TestFight::SetStatus(boss, eActorStatus::MaxHp, 1000);
    const HitParameter hit = HitOf(&fight.AddPlayer(), 1e6f);
    // Sets the chapter in both places that hold it, the fight's stage and StageManager, so that
    // they can't disagree.
    const auto enter = [&](int chapter) { fight.stage.chapter = StageManager::instance().playChapter = chapter; };
    const int openWater = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    enter(openWater);
    EXPECT_LT(Struck(boss, TableRow(1), hit), 100) << "far out one blow is no more than that";
    enter(openWater - 1);
    // The check stands before the ten blows of each second, so the boss has to outlive at least 90
    // of them, each strong enough to fell him a thousand times over.
    for (int seconds = 0; seconds < 10; ++seconds) {
        ASSERT_FALSE(boss.actorStatus->IsDie()) << seconds;
        for (int hits = 0; hits < 10; ++hits) Struck(boss, TableRow(1), hit);
        fight.Run(1);
    }
    boss.actorStatus->SetHpRatio(1);
    // With a higher chapter reached, the road before it counts as won. The same blow then has to
    // take over 900 of 1000 HP at once.
    PlayerData::instance().highestPlayChapter = openWater;
    EXPECT_GT(Struck(boss, TableRow(1), hit), 900);
}

TEST(Damage, ToughnessCountsAgainstEachBlowAndNoneFellsAHeroAtOnce) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("GentleChapterLimit") + 1;
    player.actorStatus->powerLevel = 99;  // nobody is too weak for the place
    // Each call brings a new foe and fills the bar, so neither the attacker's past nor earlier
    // wounds play a part. The foe can be chosen, because the limit depends on its kind.
    const auto shareOf = [&](float blow, float maxHp, const std::string& foe = "OldBollard") {
        TestFight::SetStatus(player, eActorStatus::MaxHp, maxHp);
        player.actorStatus->SetHpRatio(1);
        fight.Run(4.1f);  // each by itself
        return Struck(player, TableRow(1), HitOf(&fight.AddMonster(foe), blow)) / maxHp;
    };
    constexpr float kLevel = 1.38f;  // what a late one gives
    EXPECT_FLOAT_EQ(shareOf(100, 1000), 0.1f) << "a light one is felt whole";
    EXPECT_NEAR(shareOf(600, 1000), 0.25f, 0.01f);
    // With 1380 HP instead of 1000, the share has to drop by more than 0.02, also for a blow of
    // 600 that already meets the limit. A hard cut at a quarter would give both the same and fail
    // here.
    for (const float blow : {200, 300, 600})  // whoever meets harder ones lacks more levels than a walk brings
        EXPECT_LT(shareOf(blow, 1000 * kLevel) + 0.02f, shareOf(blow, 1000)) << blow << " against 1000 HP";
    EXPECT_LE(shareOf(1e6f, 1000), 0.251f);
    EXPECT_LT(shareOf(300, 1000 * kLevel, "Puddle"), shareOf(300, 1000, "Puddle"));
    // A small foe is held to 0.15 of the bar, where the big one above may take a quarter.
    EXPECT_LE(shareOf(1e6f, 1000, "Puddle"), 0.151f) << "small ones come in numbers";
    player.actorStatus->SetHpRatio(1);
    // With a weight of 100 and an attack of 1e6 the fire would end anybody; it has to leave more
    // than half of the bar.
    const Row burns = With(TableRow(100), &Row::iValue1, 1);
    EXPECT_LT(Struck(player, burns, HitOf(&fight.AddMonster(), 1e6f), CollisionDamage), 500) << "nor does the ground";
}

TEST(Damage, InTheFirstChaptersTheFourthMistakeIsTheLast) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    const HitParameter hit = HitOf(&fight.AddMonster(), 1e6f);
    StageManager::instance().playChapter = 2;
    EXPECT_LE(Struck(player, TableRow(1), hit), 200) << "while he learns";
    player.actorStatus->SetHpRatio(1);
    fight.Run(4.1f);
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("GentleChapterLimit");
    const HitParameter trap = HitOf(nullptr, 1e6f);
    for (int mistakes = 0; mistakes < 4; ++mistakes) {
        ASSERT_FALSE(player.actorStatus->IsDie()) << mistakes;
        // He lies in the way of everything: a blow, the foe himself, what burns there, and a trap of the place.
        const float lost = Struck(player, TableRow(1), hit) + Struck(player, TableRow(100), hit, CollisionDamage) +
                           Struck(player, With(TableRow(100), &Row::iValue1, 1), hit, CollisionDamage) +
                           Struck(player, With(TableRow(100), &Row::iValue1, 1), trap, CollisionDamage);
        // C++ doesn't fix in which order the four terms are evaluated, so the sum has to stay
        // below 380 whichever strikes first. As the fourth mistake has to end him, the four must
        // still cost 250 each on average.
        EXPECT_LT(lost, 380);
        fight.Run(4.1f);
    }
    EXPECT_TRUE(player.actorStatus->IsDie());
}

TEST(Damage, OnLateRoadsHeCanReactHoweverMuchStrikesAtOnce) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    const HitParameter hit = HitOf(&fight.AddMonster(), 1e6f);
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("GentleChapterLimit") + 1;
    for (int mistakes = 0; mistakes < 4; ++mistakes) {
        ASSERT_FALSE(player.actorStatus->IsDie()) << mistakes;
        float lost = 0;
        // Four blows in one moment count as a single mistake and may cost less than half of the
        // bar. Four such mistakes still have to fell him, as the last line checks.
        for (int blows = 0; blows < 4; ++blows) lost += Struck(player, TableRow(1), hit);
        EXPECT_LT(lost, 500);
        fight.Run(4.1f);
    }
    EXPECT_TRUE(player.actorStatus->IsDie());
}

TEST(Damage, AShotIsNamedAfterWhoeverFiredItAlsoOnceHeHasFallen) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster("Spitreed");
    HitParameter hit = HitOf(&monster, 1);
    hit.statusStructForHitObject.flies = true;
    // The monster is reported dead before its shot lands, so the name can't be had from a living
    // attacker and has to come from what the hit itself carries.
    BattleInstanceManager::instance().OnDieMonster(monster);
    Struck(player, TableRow(1), hit);
    // Fixes the language, because the text is compared word for word below.
    UIString::instance().Initialize("ENG");
    EXPECT_TRUE(HurtCauses::instance().TellWinner().starts_with("The Spitreed won"));
}

TEST(Damage, PlayersAreProtectedInAnOrderThatCounts) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    TestFight::SetStatus(player, eActorStatus::NormalMonsterDamageDecreaseAddRate, 0.2f);
    TestFight::Give(player, ReduceDamage, TableRow(0, 1));            // shots are halved
    TestFight::Give(player, ReduceContinuousDamage, Lasting(1, 10));  // all but the first hit are halved
    TestFight::Give(player, EnlargeDamage, Lasting(0.5f));
    const HitParameter hit = HitOf(&monster, 40);
    // The enlargement makes 40 into 60, the status leaves 0.8 of it, and the protection against
    // shots halves it: 24. The second hit is halved once more to 12, as the first has called up
    // the protection against lasting damage.
    EXPECT_FLOAT_EQ(Struck(player, TableRow(1), hit), 40 * 0.8f / 2 * 1.5f);
    EXPECT_FLOAT_EQ(Struck(player, TableRow(1), hit), 40 * 0.8f / 2 / 2 * 1.5f);
    // The limit comes last: "no hit takes more" is true whatever else there is.
    TestFight::Give(player, DefenseStrongDamage, Lasting(0.01f));
    // A hundredth of 1000 HP. Without this limit the blow would take 12 again.
    EXPECT_FLOAT_EQ(Struck(player, TableRow(1), hit), 10);
}

TEST(Damage, WhatKeepsAHitAway) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    const HitParameter hit = HitOf(nullptr, 10);
    // A row that can't be evaded. It keeps the evade rate of 1, which is set from the start, out
    // of the way until evasion itself is tried.
    const Row certain = With(TableRow(1), &Row::iValue3, 1);
    const auto invincible = TestFight::Give(player, Invincible, Lasting(0));
    // The barrier holds for two hits, although invincibility would have stopped both. With it
    // gone, the third hit meets invincibility; only after that has ended does evasion come into
    // play, and a certain hit passes even that.
    TestFight::Give(player, CountBarrier, With(Lasting(0), &Row::iValue2, 2));
    TestFight::SetStatus(player, eActorStatus::EvadeRate, 1);
    EXPECT_EQ(Struck(player, certain, hit), 0);
    EXPECT_TRUE(player.affectorProcessor->IsContinuousAffectorType(CountBarrier));
    EXPECT_EQ(Struck(player, certain, hit), 0);
    EXPECT_FALSE(player.affectorProcessor->IsContinuousAffectorType(CountBarrier)) << "it is asked first";
    EXPECT_EQ(Struck(player, certain, hit), 0);
    invincible->SetFinalized();
    EXPECT_EQ(Struck(player, TableRow(1), hit), 0) << "evaded";
    EXPECT_EQ(Struck(player, certain, hit), 10);
    EXPECT_EQ(Struck(player, certain, HitParameter()), 0) << "nobody's attack has no strength";
}

TEST(Damage, WhoMayBeCritical) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
    const auto criticals = [&](const Actor* attacker, const std::optional<std::string>& sValue4) {
        Row row = TableRow(1);
        row.sValue4 = sValue4;
        int count = 0;
        // A plain blow takes 100 at most and a critical one adds the critical bonus, so 110 tells
        // them apart.
        for (int i = 0; i < 1000; ++i) count += Struck(monster, row, HitOf(attacker, 100)) > 110;
        return count;
    };
    // A least rate of 0.05 makes 50 of 1000 blows critical. The usual spread is about 7, so a
    // margin of 25 hardly ever fails by chance.
    EXPECT_NEAR(criticals(&player, ""), 50, 25) << "nobody falls below the least rate";
    EXPECT_EQ(criticals(&player, "no"), 0);
    EXPECT_EQ(criticals(&player, std::nullopt), 0) << "rows built in code";
    // The attacker is a monster here, and the least rate isn't granted to those.
    EXPECT_EQ(criticals(&monster, ""), 0);
}

// "Each Shardling took 2 hits. Now one." stood over two that a tool had hit, and who had half of their health left.
// And "Each Flickshrimp falls in one hit now" over half a dozen that did not, two lamps further on.
TEST(Damage, WhoIsSaidToFallAtOnceFallsToTheSmallestHitOnAllOfThatRoad) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    GrowthPromise& promise = GrowthPromise::instance();
    // Strikes a new foe with an attack of 1 each time, so that it can only fall because of the
    // promise.
    const auto falls = [&](const char* foe, const Actor& attacker) {
        MonsterActor& struck = fight.AddMonster(foe);
        Struck(struck, TableRow(1), HitOf(&attacker, 1));
        return struck.actorStatus->IsDie();
    };
    const MonsterActor& other = fight.AddMonster("Kettlecrab");
    EXPECT_FALSE(falls("Puddle", player));
    // The promise is made by the name that is shown to the player, not by the actor's id.
    promise.FellAtOnce(GetString("MonsterName_Puddle"));
    EXPECT_TRUE(falls("Puddle", player));
    EXPECT_FALSE(falls("Kettlecrab", player));
    EXPECT_FALSE(falls("Puddle", other)) << "his own folk has promised nothing";
    // The reference changes the lamp in StageManager itself, so each blow really falls on another
    // lamp of the same road.
    for (int& lamp = StageManager::instance().playStage; lamp < 8; ++lamp) EXPECT_TRUE(falls("Puddle", player)) << lamp;
    MonsterActor& boss = fight.AddMonster("Puddle");
    boss.bossMonster = true;
    Struck(boss, TableRow(1), HitOf(&player, 1));
    EXPECT_FALSE(boss.actorStatus->IsDie());
    ++PlayerData::instance().selectedChapter;
    EXPECT_FALSE(falls("Puddle", player)) << "they are stronger there";
    // PlayerData is one shared instance, so the step to the next chapter is taken back.
    --PlayerData::instance().selectedChapter;
}

TEST(Damage, GrowsWithEachShotAtTheSameOne) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor &first = fight.AddMonster(), &second = fight.AddMonster("Puddle", {2, 0, 5});
    for (MonsterActor* monster : {&first, &second}) TestFight::SetStatus(*monster, eActorStatus::MaxHp, 1e5f);
    // Each shot adds 0.5 for the next one, twice at most, so the damage runs 100, 150, 200 and
    // stays there.
    TestFight::Give(player, AddAttackOnSameTarget, With(Lasting(0.5f, 2), &Row::iValue1, 2));
    HitParameter shot = HitOf(&player, 100);
    shot.statusStructForHitObject.targetDetectType = eTargetDetectType::Collider;
    Row row = TableRow(1);
    row.sValue4 = "never";  // critical
    const auto strike = [&](MonsterActor& monster) { return std::lround(Struck(monster, row, shot)); };

    player.targetingProcessor->ForceSetTarget(*first.GetCollider());
    for (const long damage : {100, 150, 200, 200}) EXPECT_EQ(strike(first), damage);
    EXPECT_EQ(Struck(first, row, HitOf(&player, 100)), 100) << "not a shot";
    // The second monster isn't the target yet, so a shot that hits it gets no bonus. It doesn't
    // disturb what has gathered against the first either.
    EXPECT_EQ(strike(second), 100);
    EXPECT_EQ(strike(first), 200) << "a stray shot cools nothing";
    // Changing the target begins anew at 100.
    player.targetingProcessor->ForceSetTarget(*second.GetCollider());
    for (const long damage : {100, 150, 200}) EXPECT_EQ(strike(second), damage);

    // From here on half of what has gathered goes along to a new target: two steps of 0.5 make a
    // bonus of 1, half of it is left, and the first shot takes 150.
    DefaultContainerAffector::Mark(player, AddAttackOnSameTargetAffector::kKept, -1, 0.5f);
    player.targetingProcessor->ForceSetTarget(*first.GetCollider());
    for (const long damage : {150, 200}) EXPECT_EQ(strike(first), damage);
    // More than two seconds without a shot cool everything down, including what would have been
    // kept, so it begins at 100 again.
    fight.Run(2.1f);
    for (const long damage : {100, 150}) EXPECT_EQ(strike(first), damage);

    // Switching the object off and on makes it count as another foe, though its address is the
    // same. A bonus tied to the bare object would wrongly go on in full.
    first.object().SetActive(false);
    fight.Run(0.1f);
    first.object().SetActive(true);
    fight.Run(0.1f);
    TestFight::SetStatus(first, eActorStatus::MaxHp, 1e5f);
    player.targetingProcessor->ForceSetTarget(*first.GetCollider());
    EXPECT_EQ(strike(first), 150) << "somebody else by now: only what is kept";
}

TEST(Damage, Kills) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::Give(player, AddAttackByContinuousKill, Lasting(0.1f));
    MonsterActor& first = fight.AddMonster();
    Row row = TableRow(1e6f);
    row.iValue2 = 1;
    // The first id belongs to no effect. It must not keep the kill from being carried through.
    row.sValue2 = "NoSuchEffect, PerkHaste";
    Struck(first, row, HitOf(&player, 1));
    EXPECT_TRUE(first.actorStatus->IsDie());
    // The second blow meets a dead one and is dropped at the top of ExecuteAffector. Another kill
    // would have raised the rate above 0.1.
    Struck(first, row, HitOf(&player, 1));
    EXPECT_FLOAT_EQ(player.actorStatus->GetValue(eActorStatus::AttackAddRate), 0.1f) << "nobody dies twice";

    // An untouched monster may fall at once.
    TestFight::Give(player, InstantDeath, Lasting(1e9f));
    MonsterActor& second = fight.AddMonster();
    Struck(second, TableRow(1), HitOf(&player, 1));
    EXPECT_TRUE(second.actorStatus->IsDie());
    // The same chance of instant death, however high, must not fell a boss.
    MonsterActor& boss = fight.AddMonster("OldBollard");
    Struck(boss, TableRow(1), HitOf(&player, 1));
    EXPECT_FALSE(boss.actorStatus->IsDie());
}

TEST(Damage, Surroundings) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    TestFight::Give(player, ReduceDamage, TableRow(0, 0, 1));
    const HitParameter none;
    // The row's weight of 0.5 gives 50, since the hit brings no attacker's strength and the
    // stage's 100 counts. The protection halves a collision to 25 but doesn't apply to the trap on
    // the next line.
    EXPECT_FLOAT_EQ(Struck(player, TableRow(0.5f), none, CollisionDamage), 25) << "half the stage's attack, halved";
    EXPECT_FLOAT_EQ(Struck(player, With(TableRow(0.5f), &Row::iValue1, 1), none, CollisionDamage), 50) << "a trap";
    // Two monsters may touch him in one step. The first bosses would spare him, and whoever has just got so low.
    fight.Run(4.1f);
    player.actorStatus->SetHpRatio(0.05f);
    StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("GentleChapterLimit") + 1;
    Row onDie = Lasting(0);
    onDie.iValue3 = CallAffectorValueAffector::OnDie;
    // The effect may act twice. Both blows could fell him, but if only the first counts as his
    // death, one use is left and the effect is still there.
    onDie.iValue2 = 2;
    TestFight::Give(player, CallAffectorValue, onDie);
    for (int i = 0; i < 2; ++i) Struck(player, TableRow(100), none, CollisionDamage);
    EXPECT_TRUE(player.actorStatus->IsDie());
    EXPECT_TRUE(player.affectorProcessor->IsContinuousAffectorType(CallAffectorValue)) << "he has died twice";
}

TEST(Damage, SomeAttacksCarryTheirTargetsOff) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    MonsterActor& boss = fight.AddMonster("OldBollard");
    // Read from the player himself, because this attack goes by his own strength: the snapshot of
    // 1 in the hit would give the boss a loss of only 0.5.
    const float attack = player.actorStatus->GetValue(eActorStatus::Attack);
    Struck(monster, TableRow(0.5f), HitOf(&player, 1), TransportAttack);
    EXPECT_TRUE(monster.actorStatus->IsDie());
    Row row = TableRow(0.5f);
    row.sValue4 = "never critical";
    EXPECT_NEAR(Struck(boss, row, HitOf(&player, 1), TransportAttack), attack / 2, 0.01f);
    // The same attack by a boss does nothing to a player.
    EXPECT_EQ(Struck(player, row, HitOf(&boss, 1), TransportAttack), 0);
}

TEST(Damage, ReflectedDamageNeverKills) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    // With 1e5 HP even the blow of 10000 is just a tenth of the bar, so he survives it and
    // reflects.
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1e5f);
    TestFight::Give(player, ReflectDamage, Lasting(0.5f));
    const float before = monster.actorStatus->GetHP();
    Struck(player, TableRow(1), HitOf(&monster, 100));
    EXPECT_FLOAT_EQ(monster.actorStatus->GetHP(), before - 50);
    // Half of 10000 would be 5000, more than the monster has left; it has to stop at 1 HP.
    Struck(player, TableRow(1), HitOf(&monster, 10000));
    EXPECT_EQ(monster.actorStatus->GetHP(), 1);
}

TEST(Damage, ABossThrowsBackOnlyWhatAPlayerChoosesToStrike) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(player, eActorStatus::MaxHp, 1000);
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e5f);
    // Reflects the whole blow, which would be 500. The player loses 100, a tenth of his 1000 HP,
    // so what comes back is limited.
    TestFight::Give(monster, ReflectDamage, Lasting(1));
    HitParameter hit = HitOf(&player, 500);
    const auto left = [&] {
        Struck(monster, TableRow(1), hit);
        return player.actorStatus->GetHP();
    };
    EXPECT_EQ(left(), 1000) << "a skill strikes by itself";
    hit.statusStructForHitObject.normalAttack = true;
    EXPECT_EQ(left(), 900);
    // The second blow falls in the same moment and costs nothing more. After 0.6 seconds the next
    // one is reflected again.
    EXPECT_EQ(left(), 900) << "several shots are one blow";
    fight.Run(0.6f);
    EXPECT_EQ(left(), 800);
}

TEST(Damage, ChargesGoOffOneByOne) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
    Row charge = TableRow(1, 2);
    // All charges carry the same id, so one that is laid on must not replace or restart those
    // already waiting.
    charge.affectorValueId = "Charge";
    std::vector<float> hurtAt;
    float hp = monster.actorStatus->GetHP();
    for (int frame = 0; frame < 300; ++frame) {
        // Charges are laid on in frames 0, 30 and 60, half a second apart at 60 frames a second.
        // With a delay of 2 seconds they have to go off at 2, 2.5 and 3, well within the 300
        // frames.
        if (frame % 30 == 0 && frame < 90)
            monster.affectorProcessor->ExcuteAffector(DelayedBaseDamage, charge, HitOf(&player, 100));
        fight.Frames(1);
        // A drop of HP since the last frame marks a charge going off. Two in one frame would be
        // noted once, and the size check below would fail.
        if (monster.actorStatus->GetHP() < hp) hurtAt.push_back(float(frame) / 60);
        hp = monster.actorStatus->GetHP();
    }
    ASSERT_EQ(hurtAt.size(), 3u);
    // The tolerance is between three and four frames.
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(hurtAt[std::size_t(i)], 2 + 0.5f * float(i), 0.06f);
}

TEST(Damage, ChargesOfOneMomentAllGoOff) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
    Row charge = TableRow(1, 0.5f);
    charge.affectorValueId = "Charge";
    const auto lostWith = [&](int charges) {
        // The bar is filled first, so the two calls compared below don't depend on which of them
        // runs first.
        monster.actorStatus->SetHpRatio(1);
        for (int i = 0; i < charges; ++i)
            monster.affectorProcessor->ExcuteAffector(DelayedBaseDamage, charge, HitOf(&player, 100));
        // One second is twice the delay of the charges, so all of them have gone off before the
        // loss is measured.
        fight.Run(1);
        return monster.actorStatus->GetValue(eActorStatus::MaxHp) - monster.actorStatus->GetHP();
    };
    EXPECT_FLOAT_EQ(lostWith(3), 3 * lostWith(1));
}
