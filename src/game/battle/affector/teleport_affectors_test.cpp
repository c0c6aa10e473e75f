/*
 * Plays short fights in a TestFight and reads from the height or position of a monster what the
 * effects have done to it. A height of 500 means away, 0 on the ground, and a negative one dug in.
 * Effects come as a row built in the test, or by id from the tables. Fight time moves just where a
 * test calls Run or Frames, so checks right after Give or a strike see what Start did.
 */
#include "game/battle/affector/teleport_affectors.h"

#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/targeting_processor.h"

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

float HeightOf(const Actor& actor) {
    return actor.transform().position().y;
}

}  // namespace

TEST(TeleportAffectors, VanishesAndAppearsWhereItShall) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    Row row = TableRow(0.5f, 0);
    row.iValue1 = 3;
    row.sValue2 = "1,2,6,7,3,3";
    // Finish then finds no target, so the monster keeps the place to which Undo returned it.
    monster.targetingProcessor->ClearTarget();
    TestFight::Give(monster, TeleportTargetPosition, row);
    EXPECT_EQ(HeightOf(monster), 500);
    fight.Run(0.6f);
    EXPECT_EQ(monster.transform().position(), Vec3(0, 0, 5)) << "without a target it comes back";
    monster.targetingProcessor->ForceSetTarget(*player.GetCollider());
    // The row's fValue2 is 0, which leaves no random offset around the chosen place and allows an
    // exact comparison.
    TestFight::Give(monster, TeleportTargetPosition, row);
    fight.Run(0.6f);
    EXPECT_EQ(monster.transform().position(), Vec3(6, 0, 7)) << "the farthest place";
    // A single number makes no x,z pair, so Start ends the effect before it lifts the monster.
    row.sValue2 = '4';
    TestFight::Give(monster, TeleportTargetPosition, row);
    EXPECT_EQ(HeightOf(monster), 0);
}

TEST(TeleportAffectors, HitsSendMonstersAwayButNeverAll) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& first = fight.AddMonster();
    MonsterActor& second = fight.AddMonster("Puddle", {3, 0, 5});
    TableDataManager& tables = TableDataManager::instance();
    tables.affectorValueTable = std::vector<AffectorValueTableData>{{"Away", int(Teleported), ""}};
    Row away = TableRow(2, 1);
    away.affectorValueId = "Away";
    tables.affectorValueLevelTable = std::vector<Row>{away};
    Row perk = TableRow(0, 1);
    // A limit of five is out of reach here; the second monster is refused because fewer than two
    // would be on the field.
    perk.iValue1 = 5;
    perk.sValue2 = "Away";
    TestFight::Give(player, TeleportingHitObject, perk);
    const auto strike = [&](MonsterActor& monster) {
        monster.affectorProcessor->ExcuteAffector(BaseDamage, TableRow(1), HitOf(&player, 1));
    };
    strike(first);
    strike(second);
    EXPECT_EQ(HeightOf(first), 500);
    EXPECT_EQ(HeightOf(second), 0) << "the last one stays";
    fight.Run(2.1f);
    EXPECT_EQ(HeightOf(first), 0);
    strike(first);
    EXPECT_EQ(HeightOf(first), 0) << "not again so soon";
    // 3.2 seconds after the first departure, both the 2 seconds away and the 1 second of the mark
    // are over.
    fight.Run(1.1f);
    strike(first);
    EXPECT_EQ(HeightOf(first), 500);
    // One monster is left and it is away, so the perk's Update brings it back long before its 2
    // seconds are up.
    second.actorStatus->AddHP(-1e6f);
    fight.Frames(2);
    EXPECT_EQ(HeightOf(first), 0);
}

TEST(TeleportAffectors, AMudeelDigsInBitesAndComesUp) {
    TestFight fight;
    fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster("Mudeel");
    monster.affectorProcessor->ApplyAffectorValue("MudeelBurrow", HitOf(&monster, 1));
    AffectorProcessor& own = *monster.affectorProcessor;
    fight.Run(0.3f);
    EXPECT_FALSE(BurrowAffector::CheckBurrow(own));
    fight.Run(0.7f);
    EXPECT_TRUE(BurrowAffector::CheckBurrow(own));
    EXPECT_EQ(HeightOf(monster), BurrowAffector::s_BurrowPositionY);
    fight.Run(4.5f);
    EXPECT_FALSE(own.IsContinuousAffectorType(Burrow));
    EXPECT_EQ(HeightOf(monster), 0);
}

TEST(TeleportAffectors, AMudeelStandsOnTheGroundAtAnyFrameRate) {
    // Each rate plays the same 6 seconds in other steps, 300 frames of 0.02 s at a rate of 50. The
    // animated height must end at exactly 0, whichever frame the animation happens to stop on.
    for (int rate = 50; rate < 75; ++rate) {
        TestFight fight;
        fight.AddPlayer();
        MonsterActor& monster = fight.AddMonster("Mudeel");
        monster.affectorProcessor->ApplyAffectorValue("MudeelBurrow", HitOf(&monster, 1));
        fight.Frames(rate * 6, 1.f / float(rate));
        ASSERT_FALSE(monster.affectorProcessor->IsContinuousAffectorType(Burrow));
        EXPECT_EQ(monster.actionController->cachedAnimatorTransform().localPosition().y, 0) << rate;
    }
}

TEST(TeleportAffectors, HitsDriveItUpAndDeathBelowIsItsOwn) {
    TestFight fight;
    fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster("Mudeel");
    AffectorProcessor& own = *monster.affectorProcessor;
    // First bite and coming up are 50 seconds off, so within this test nothing but the three hits
    // can drive it up.
    Row row = TableRow(5, 0, 50, 50);
    row.iValue2 = 9;
    row.iValue3 = 3;
    row.sValue1 = "Dig";
    row.sValue2 = "Surface";
    TestFight::Give(monster, Burrow, row);
    fight.Run(1);
    for (int i = 0; i < 3; ++i) own.ExcuteAffector(BaseDamage, TableRow(1), HitOf(nullptr, 1));
    fight.Run(1.2f);
    EXPECT_EQ(HeightOf(monster), 0);
    EXPECT_TRUE(own.IsContinuousAffectorType(Invincible));

    fight.Run(1.2f);
    TestFight::Give(monster, Burrow, row);
    fight.Run(1);
    ASSERT_TRUE(BurrowAffector::CheckBurrow(own));
    own.ExcuteAffector(BaseDamage, TableRow(1), HitOf(nullptr, 1e9f));
    fight.Frames(2);
    EXPECT_FALSE(monster.object().activeSelf());
    // Its death below had switched the object off; switched on again, it must not have kept the
    // depth.
    monster.object().SetActive(true);
    fight.Frames(2);
    EXPECT_EQ(HeightOf(monster), 0);
}
