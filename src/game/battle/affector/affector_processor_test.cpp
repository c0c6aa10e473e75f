/*
 * Runs the processor inside a small fight and checks what players see of it: speeds, widths, hit
 * points and the animator. Tests give effects either by id, from tables they write themselves, or
 * as rows through TestFight::Give, then let time pass and compare. Tables have to be written
 * before an id is applied. Most of the timing tests rest on one sum, the added move speed, in
 * which each live haste counts with its own level.
 */
#include "game/battle/affector/affector_processor.h"

#include "engine/animation/animator.h"
#include "engine/movement/base_character_controller.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/cooltime_processor.h"

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

// The id and level are what the table lookup goes by, and the id also decides which live effect is
// renewed.
Row NamedRow(const std::string& affectorValueId, int level, float fValue1, float fValue2 = 0) {
    Row row = TableRow(fValue1, fValue2);
    row.affectorValueId = affectorValueId;
    row.level = level;
    return row;
}

/// Effects of the test alone: a haste of ten levels, a hit, and a state of both.
void WriteTables() {
    TableDataManager& tables = TableDataManager::instance();
    // The last field maps skill levels to effect levels: Haste takes them as they are, Mapped
    // turns 1 into 2 and 2 into 3.
    tables.affectorValueTable = std::vector<AffectorValueTableData>{{"Haste", int(ChangeActorStatus), ""},
                                                                    {"Mapped", int(ChangeActorStatus), "1:2,2:3"},
                                                                    {"Hit", int(BaseDamage), ""}};
    // Hit has a row for level 1 alone.
    std::vector<Row> rows{NamedRow("Hit", 1, 0)};
    for (const char* id : {"Haste", "Mapped"})
        for (int level = 1; level <= 3; ++level) {
            // Each lasts one second and adds its level to the speed, so level 3 adds 3 and a sum
            // shows which effects are live.
            rows.push_back(NamedRow(id, level, 1, float(level)));
            rows.back().iValue1 = int(eActorStatus::MoveSpeedAddRate);
        }
    tables.affectorValueLevelTable = std::move(rows);
    tables.actorStateTable = std::vector<ActorStateTableData>{{"Hasty", {"Haste", "Hit"}}};
}

HitParameter AtLevel(int skillLevel) {
    HitParameter hit;
    hit.statusStructForHitObject.skillLevel = skillLevel;
    return hit;
}

float Speed(const Actor& actor) {
    return actor.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate);
}

}  // namespace

// Renewed at 0.7 s, the first haste ends at 1.7 s instead of 1. It is still there at 1.4 s and
// gone at 1.9 s, together with the two managed ones begun at 0.7 s.
TEST(AffectorProcessor, AppliedAgain) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    WriteTables();
    AffectorProcessor& own = *player.affectorProcessor;
    const auto first = own.ApplyAffectorValue("Haste", AtLevel(1));
    fight.Run(0.7f);
    // The same object comes back although the level differs, and its speed stays that of level 1.
    EXPECT_EQ(own.ApplyAffectorValue("Haste", AtLevel(3)), first);
    EXPECT_EQ(Speed(player), 1) << "it only lasts longer";
    own.ApplyAffectorValue("Haste", AtLevel(2), true);
    own.ApplyAffectorValue("Haste", AtLevel(2), true);
    // 1 from the renewed haste and 2 from each managed one.
    EXPECT_EQ(Speed(player), 5) << "what others keep is their own";
    fight.Run(0.7f);
    EXPECT_EQ(Speed(player), 5);
    fight.Run(0.5f);
    EXPECT_EQ(Speed(player), 0);
    // The list has erased it by now; the test's own pointer keeps it readable.
    EXPECT_TRUE(first->finalized());
}

TEST(AffectorProcessor, Levels) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    WriteTables();
    AffectorProcessor& own = *player.affectorProcessor;
    // Managed, so that each call adds a haste instead of renewing the last. Skill level 2 maps to
    // 3.
    own.ApplyAffectorValue("Mapped", AtLevel(2), true);
    EXPECT_EQ(Speed(player), 3);
    // Level 0 skips the mapping and takes row 1, so the sum is 3 + 1; by way of the mapping it
    // could not add 1.
    own.ApplyAffectorValue("Mapped", AtLevel(0), true);
    EXPECT_EQ(Speed(player), 4);
    // Unmapped, so 3 is used as it is: 4 + 3.
    own.ApplyAffectorValue("Mapped", AtLevel(3), true);
    EXPECT_EQ(Speed(player), 7);
    EXPECT_EQ(Log::TakeErrors().size(), 1u) << "level 3 has no mapping";
    // Haste has no mapping, so 9 stays 9 and finds no row.
    EXPECT_EQ(own.ApplyAffectorValue("Haste", AtLevel(9)), nullptr);
    EXPECT_EQ(Log::TakeErrors().size(), 1u) << "there is no row";
    EXPECT_EQ(own.ApplyAffectorValue("Nothing", AtLevel(1)), nullptr);
}

TEST(AffectorProcessor, States) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    WriteTables();
    AffectorProcessor& own = *player.affectorProcessor;
    // The haste gets in with 2. Hit takes skill level 2 unmapped and has no row for it, so the one
    // error is logged by FindRow and its slot stays empty.
    own.AddActorState("Hasty", AtLevel(2));
    EXPECT_EQ(Log::TakeErrors().size(), 1u) << "a hit does not last";
    EXPECT_TRUE(own.IsActorState("Hasty"));
    own.ApplyAffectorValue("Haste", AtLevel(1));
    EXPECT_EQ(Speed(player), 3) << "states are apart from single effects";
    fight.Run(0.7f);
    // Renews the haste of the state until 1.7 s without adding a second one, so the sum stays 2 +
    // 1. The empty slot of Hit is tried again, which logs another error.
    own.AddActorState("Hasty", AtLevel(2));
    EXPECT_EQ(Speed(player), 3);
    fight.Run(0.7f);
    // At 1.4 s the single haste, never renewed, has been over since 1 s; the state still gives its
    // 2.
    EXPECT_EQ(Speed(player), 2);
    fight.Run(0.5f);
    EXPECT_FALSE(own.IsActorState("Hasty"));
    own.AddActorState("Nothing", AtLevel(1));
    // Takes the error left by the second AddActorState.
    Log::TakeErrors();
}

TEST(AffectorProcessor, RepeatedHits) {
    TestFight fight;
    AffectorProcessor& own = *fight.AddPlayer().affectorProcessor;
    // The three keys are creator 7 with id 1, creator 7 with id 2, and creator 8 with id 1. Each
    // passes once by itself, and only the repeat of the first is held back.
    EXPECT_TRUE(own.CheckHitStayInterval(1, 0.5f, 7));
    EXPECT_FALSE(own.CheckHitStayInterval(1, 0.5f, 7));
    EXPECT_TRUE(own.CheckHitStayInterval(2, 0.5f, 7));
    EXPECT_TRUE(own.CheckHitStayInterval(1, 0.5f, 8));
    fight.Run(0.6f);
    EXPECT_TRUE(own.CheckHitStayInterval(1, 0.5f, 7));
}

// At 0.7 s the shorter stun has ended and the longer still holds the animator at 0; at 1.2 s both
// are over and the saved speed returns.
TEST(AffectorProcessor, StunsShareTheStoppedAnimator) {
    TestFight fight;
    MonsterActor& monster = fight.AddMonster();
    const Animator& animator = *monster.actionController->animator;
    // Read before the stuns, to compare with the controller once they are over.
    const float speed = monster.actorStatus->GetValue(eActorStatus::MoveSpeed);
    TestFight::Give(monster, CannotAction, TableRow(0.5f));
    TestFight::Give(monster, CannotAction, TableRow(1));
    fight.Run(0.7f);
    EXPECT_EQ(animator.speed, 0);
    EXPECT_LT(monster.actorStatus->GetValue(eActorStatus::MoveSpeed), 0.01f);
    fight.Run(0.5f);
    EXPECT_EQ(animator.speed, 1);
    EXPECT_EQ(monster.baseCharacterController->speed(), speed);
    // Who has shaken it off cannot be stunned for a while.
    TestFight::Give(monster, CannotAction, TableRow(5));
    // Ends the stun of five seconds early, and for its own second keeps the next one from stopping
    // the animator.
    TestFight::Give(monster, RemoveCannotAction, TableRow(1));
    fight.Frames(2);
    EXPECT_EQ(animator.speed, 1);
    TestFight::Give(monster, CannotAction, TableRow(5));
    EXPECT_EQ(animator.speed, 1);
}

TEST(AffectorProcessor, APooledMonsterIsAsGoodAsNew) {
    TestFight fight;
    fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    const auto& capsule = static_cast<const CapsuleCollider&>(*monster.GetCollider());
    const float radius = capsule.radius();
    // Switched on first, so that the check after the return shows it was given back.
    monster.GetRigidbody()->SetUseGravity(true);
    // A duration of -1 does not run out, so only the disabling can end these effects.
    TestFight::Give(monster, CannotAction, TableRow(-1));
    TestFight::Give(monster, CannotMove, TableRow(-1));
    TestFight::Give(monster, ChangeHitColliderSize, TableRow(-1, 2));
    TestFight::Give(monster, Teleported, TableRow(-1));
    TestFight::Give(monster, eAffectorType::Cast, TableRow(-1));
    EXPECT_EQ(BattleInstanceManager::instance().GetActiveTeleportedCount(), 1);
    EXPECT_EQ(monster.transform().position().y, 500);

    // OnDisabled drops every effect at once; the count of teleported monsters is right again
    // without a frame in between.
    monster.object().SetActive(false);
    EXPECT_EQ(BattleInstanceManager::instance().GetActiveTeleportedCount(), 0);
    EXPECT_EQ(monster.affectorProcessor->ApplyAffectorValue("PerkHaste", AtLevel(1)), nullptr);
    monster.object().SetActive(true);
    fight.Frames(2);
    EXPECT_EQ(monster.actionController->animator->speed, 1);
    EXPECT_EQ(capsule.radius(), radius);
    EXPECT_TRUE(monster.GetRigidbody()->useGravity());
    EXPECT_NEAR(monster.transform().position().y, 0, 0.1f);
    EXPECT_FALSE(monster.affectorProcessor->IsContinuousAffectorType(CannotMove));
}

// Disabling keeps the lists of a player, but an effect on the whole game must not go on without
// him: the time scale is back at once, and the slowdown is gone long before its five seconds are
// over.
TEST(AffectorProcessor, ASwappedCharacterKeepsItsEffects) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    TestFight::Give(player, ChangeHitColliderSize, TableRow(-1, 0.7f));
    TestFight::Give(player, TimeSlow, TableRow(5, 0.5f));
    EXPECT_EQ(Time::scale(), 0.5f);
    // Begun during the slowdown, to see that its clock goes back to scaled time afterwards.
    const Cooltime& attack = player.cooltimeProcessor->ApplyCooltime("Attack", 1);
    player.object().SetActive(false);
    EXPECT_EQ(Time::scale(), 1);
    player.object().SetActive(true);
    EXPECT_TRUE(player.affectorProcessor->IsContinuousAffectorType(ChangeHitColliderSize));
    fight.Frames(2);
    EXPECT_FALSE(attack.useUnscaledTime);
    EXPECT_FALSE(player.affectorProcessor->IsContinuousAffectorType(TimeSlow));
}

TEST(AffectorProcessor, ABodyHasItsOwnWidthAgainInWhateverOrderEffectsEnd) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    const auto& capsule = static_cast<const CapsuleCollider&>(*player.GetCollider());
    const float radius = capsule.radius();
    const auto slim = TestFight::Give(player, ChangeHitColliderSize, TableRow(-1, 0.7f));
    const auto wide = TestFight::Give(player, ChangeHitColliderSize, TableRow(-1, 2));
    // The remaining factor applies to the original width, giving 2 times the radius, with no trace
    // of the 0.7. Ending an effect works at once, without a frame.
    slim->SetFinalized();
    EXPECT_FLOAT_EQ(capsule.radius(), radius * 2);
    wide->SetFinalized();
    EXPECT_FLOAT_EQ(capsule.radius(), radius);
}

TEST(AffectorProcessor, ThingsOnlyShowThatTheyWereStruck) {
    TestFight fight;
    // Has no Actor, so only BaseDamage gets past the first check in ExcuteAffector.
    AffectorProcessor& post = *SceneObject::Create("Post")->Add<AffectorProcessor>();
    EXPECT_NE(post.ExcuteAffector(BaseDamage, TableRow(1), HitOf(nullptr, 100)), nullptr);
    EXPECT_EQ(post.ExcuteAffector(CannotMove, TableRow(1), HitOf(nullptr, 100)), nullptr);
    fight.Frames(2);
}

TEST(AffectorProcessor, HitsThatCauseHits) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    // Enough hit points to survive many hits of 1000, which is what the monster's own attack
    // deals.
    TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
    TestFight::SetStatus(monster, eActorStatus::Attack, 1000);
    TableDataManager& tables = TableDataManager::instance();
    tables.affectorValueTable = std::vector<AffectorValueTableData>{{"Hit", int(BaseDamage), ""}};
    tables.affectorValueLevelTable = std::vector<Row>{NamedRow("Hit", 1, 1)};
    // Being hurt hurts: as often as it may, and never without end.
    Row twice = TableRow(-1);
    // May call twice. The blow takes 1 and each of the two hits it sets off takes 1000, 2001 in
    // all, after which the effect has used itself up.
    twice.iValue2 = 2;
    twice.iValue3 = CallAffectorValueAffector::OnDamage;
    twice.sValue2 = "Hit";
    const float hp = monster.actorStatus->GetHP();
    TestFight::Give(monster, CallAffectorValue, twice);
    monster.affectorProcessor->ExcuteAffector(BaseDamage, TableRow(1), HitOf(&player, 1));
    EXPECT_NEAR(hp - monster.actorStatus->GetHP(), 2001, 0.1f);
    EXPECT_FALSE(monster.affectorProcessor->IsContinuousAffectorType(CallAffectorValue));
    // Without a number of calls the effect does not use itself up, yet hits that cause hits still
    // have to stop: more than half of the hit points must be left.
    twice.iValue2 = 0;
    TestFight::Give(monster, CallAffectorValue, twice);
    monster.affectorProcessor->ExcuteAffector(BaseDamage, TableRow(1), HitOf(&player, 1));
    EXPECT_GT(monster.actorStatus->GetHP(), hp / 2);

    // Who goes back to the pool in the middle of it all does no harm.
    monster.affectorProcessor->ForEach<CallAffectorValueAffector>([&](CallAffectorValueAffector& caller) {
        // Disabling clears the list while ForEach is in it. The visitor takes a non-const
        // reference, so ForEach holds the effect itself and its row can still be read.
        monster.object().SetActive(false);
        EXPECT_FALSE(caller.row().sValue2.empty()) << "it lives as long as it is used";
    });
    // The monster is inactive now, so this hit is turned away before anything runs.
    monster.affectorProcessor->ExcuteAffector(BaseDamage, TableRow(1), HitOf(&player, 1));
}
