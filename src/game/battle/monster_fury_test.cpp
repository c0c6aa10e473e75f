/*
 * Checks when the fury of monsters rises above 1. Two foes stay calm as long as one of them is
 * struck every 5 seconds, and grow fiercer when both are left alone, up to a bound of 2. A boss
 * stays at 1 through 90 seconds, in either of two chapters.
 */
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/field/stage_manager.h"

// "Be quick!" came three times in a chapter to somebody who fought all the time.
TEST(MonsterFury, FoesStrikeHarderOnlyAtWhoeverLeavesThemAlone) {
    constexpr int kFarRoad = 12;
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
    StageManager::instance().playChapter = kFarRoad;
    MonsterActor &struck = fight.AddMonster(), &other = fight.AddMonster();
    TestFight::SetStatus(struck, eActorStatus::MaxHp, 1e6f);
    // It loses one point here and isn't struck in the loop, yet has to stay calm while its
    // neighbour is.
    other.actorStatus->AddHP(-1);
    // Twelve blows 5 seconds apart make a minute of fighting, four times the 15 quiet seconds that
    // are enough for fury below.
    for (int blows = 0; blows < 12; ++blows) {
        struck.affectorProcessor->ExcuteAffector(eAffectorType::BaseDamage, TableRow(1), HitOf(&hero, 1));
        fight.Run(5);
        EXPECT_EQ(struck.fury(), 1) << blows;
        EXPECT_EQ(other.fury(), 1) << blows << ": its turn comes";
    }
    fight.Run(15);
    EXPECT_GT(struck.fury(), 1.5f);
    EXPECT_GT(other.fury(), 1.5f);
    fight.Run(60);
    EXPECT_LE(struck.fury(), 2) << "it remains a fight";
}

// "Be quick! Foes hit harder now", and the hero stood at 4%.
TEST(MonsterFury, NoBossStrikesHarderBecauseAFightIsLong) {
    for (const bool isOpenWater : {false, true}) {
        TestFight fight;
        fight.AddPlayer();
        const int openWater = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
        StageManager::instance().playChapter = isOpenWater ? openWater : 12;
        MonsterActor& boss = fight.AddMonster("OldBollard");
        boss.bossMonster = true;
        boss.actorStatus->AddHP(-1);
        fight.Run(90);
        EXPECT_EQ(boss.fury(), 1) << isOpenWater;
    }
}
