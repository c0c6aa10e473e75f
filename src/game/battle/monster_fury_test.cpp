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
    other.actorStatus->AddHP(-1);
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
