/*
 * Checks the effects that move an actor: rush, jump, push and drift. The monster begins 5 m from
 * the player; Watch steps the fight until an effect has ended, and the seconds and metres it took
 * are compared with what the row's values yield. Pushes are measured over a single frame instead.
 * The cases of one test share one fight, so position and heading carry over unless a line sets
 * them anew.
 */
#include "game/battle/affector/movement_affectors.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/targeting_processor.h"

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

struct Way {
    float seconds;
    float metres;
};

/// Until the effect has ended.
Way Watch(TestFight& fight, Actor& actor, eAffectorType type, float frame = Time::kStep) {
    const Vec3 start = actor.transform().position();
    Way way{};
    // The bound of 10 seconds lets an effect that does not end fail its test instead of hanging
    // it.
    for (; actor.affectorProcessor->IsContinuousAffectorType(type) && way.seconds < 10; way.seconds += frame)
        fight.Frames(1, frame);
    way.metres = Length(actor.transform().position() - start);
    return way;
}

Row RushRow(int destination, float minimum, float beyond) {
    // These are the speed of 10 m/s, the least way and the way beyond the target. The iValue2 of
    // -1 below switches off the ending by touch.
    Row row = TableRow(10, minimum, beyond);
    row.iValue1 = destination;
    row.iValue2 = -1;
    return row;
}

}  // namespace

class Movement : public ::testing::Test {
protected:
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster("Puddle", {0, 0, 5});

    /// Looks at the player, aims at him and touches nobody.
    void Aim() {
        monster.transform().LookAt(player.transform().position());
        monster.targetingProcessor->ForceSetTarget(*player.GetCollider());
        player.GetCollider()->SetTrigger(true);
    }
};

TEST_F(Movement, ARushTakesAsLongAsItsWay) {
    Aim();
    TestFight::Give(monster, Rush, RushRow(3, 2, 1));
    const Way toTarget = Watch(fight, monster, Rush);
    EXPECT_NEAR(toTarget.seconds, 0.6f, 0.04f);
    EXPECT_NEAR(toTarget.metres, 6, 0.4f);
    monster.transform().SetPosition({0, 0, 0.5f});
    // Only 0.5 + 1 = 1.5 m are left, or 0.15 s, so the least way of 2 m decides: 0.2 s.
    TestFight::Give(monster, Rush, RushRow(3, 2, 1));
    EXPECT_NEAR(Watch(fight, monster, Rush).seconds, 0.2f, 0.04f) << "the least way";
}

TEST_F(Movement, ARushPastItsTarget) {
    Aim();
    // Quick frames may hold no physics step, and the rush must not take standing still for having
    // passed its target.
    for (const float framesPerSecond : {30.f, 60.f, 144.f}) {
        monster.transform().SetPosition({0, 0, 4});
        TestFight::Give(monster, Rush, RushRow(0, 0, 3));
        // The squared way from the start must reach 25, so it ends after 5 m and not after 4 + 3.
        EXPECT_NEAR(Watch(fight, monster, Rush, 1 / framesPerSecond).metres, 5, 0.4f) << "squares: 16 + 9";
    }
    // Before it, when it shall not touch.
    monster.transform().SetPosition({0, 0, 4});
    Row gap = RushRow(0, 0, 3);
    // 50 hundredths are a gap of 0.5 m. Its square joins that of the two radii, here 1 m together,
    // and 0.01: 1.26, or about 1.12 m.
    gap.iValue2 = 50;
    TestFight::Give(monster, Rush, gap);
    Watch(fight, monster, Rush);
    EXPECT_NEAR(monster.transform().position().z, std::sqrt(1 + 0.01f + 0.25f), 0.25f);
}

TEST_F(Movement, ARushEndsWhereSomethingStopsIt) {
    Aim();
    Row rush = RushRow(0, 0, 30);
    // Lets the rush end when it is held. Without this it would press on for 3 s after passing the
    // player.
    rush.iValue3 = 1;
    TestFight::Give(monster, Rush, rush);
    const Way way = Watch(fight, monster, Rush);
    EXPECT_NEAR(way.metres, 16, 1) << "the wall stands there";
    EXPECT_LT(way.seconds, 1.8f);

    // Nor does it slide along a wall or past a pillar, where nobody is warned.
    monster.transform().SetPosition({8, 0, 5});
    // This heading has 0.5 of its length along x. If a wall blocks that part, 0.87 is left, which
    // brings it 0.87 * 0.87 = 0.75 of a step ahead, below the 0.9 asked for.
    monster.transform().SetRotation(AngleAxis(150, kUp));
    TestFight::Give(monster, Rush, rush);
    Watch(fight, monster, Rush);
    EXPECT_GT(monster.transform().position().z, -2);
    SceneObject::Create("Pillar")->Add<CapsuleCollider>()->SetRadius(0.6f);
    for (const float aside : {0.f, 0.2f, 0.5f}) {
        monster.transform().SetPosition({aside, 0, 5});
        monster.transform().SetRotation(AngleAxis(180, kUp));
        TestFight::Give(monster, Rush, rush);
        Watch(fight, monster, Rush);
        EXPECT_GT(monster.transform().position().z, 0) << aside;
    }
}

TEST_F(Movement, StunsHoldARushAndItsEnd) {
    Aim();
    TestFight::Give(monster, Rush, RushRow(3, 0, 0));
    TestFight::Give(monster, CannotAction, TableRow(1));
    // 5 m need 0.5 s and the stun lasts 1 s. It puts the end off by all of that, so the way keeps
    // its length.
    const Way way = Watch(fight, monster, Rush);
    EXPECT_NEAR(way.seconds, 1.5f, 0.06f);
    EXPECT_NEAR(way.metres, 5, 0.4f);
    Row rush = RushRow(3, 0, 0);
    rush.affectorValueId = "Rush";
    TestFight::Give(monster, Rush, rush, false);
    TestFight::Give(monster, Rush, rush, false);
    EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{"Invalid call. Duplicated Rush Affector."});
}

TEST_F(Movement, JumpsAreOutOfReach) {
    Aim();
    TestFight::SetStatus(monster, eActorStatus::MoveSpeedAddRate, -0.5f);
    TestFight::Give(monster, Jump, TableRow(5, 2));
    EXPECT_TRUE(JumpAffector::CheckJump(*monster.affectorProcessor));
    EXPECT_FALSE(monster.GetRigidbody()->detectCollisions());
    const Way way = Watch(fight, monster, Jump);
    EXPECT_NEAR(way.seconds, 1, 0.05f);
    EXPECT_NEAR(way.metres, 2.5f, 0.1f) << "the slow fall short";
    EXPECT_TRUE(monster.GetRigidbody()->detectCollisions());

    TestFight::Give(monster, Jump, TableRow(1, 2));
    fight.Run(0.5f);
    const Transform& model = monster.actionController->cachedAnimatorTransform();
    EXPECT_GT(model.localPosition().y, 0.5f);
    // Switched off in mid-jump: the height lies on the model and not on the actor, so it must be
    // taken back there.
    monster.object().SetActive(false);
    fight.Run(0.5f);
    EXPECT_EQ(model.localPosition(), Vec3(0)) << "its next life begins on the ground";
}

TEST_F(Movement, PushesAndDrifts) {
    // Although its controller stops it in each step.
    const auto push = [&](const Row& row) {
        const Vec3 before = monster.transform().position();
        monster.affectorProcessor->ExcuteAffector(AddForce, row, HitOf(&player, 0));
        fight.Frames(1);
        return (monster.transform().position() - before) / Time::kStep;
    };
    Row row = TableRow(0, 3);
    row.iValue1 = 2;
    // Facing +x, its right is -z, so 3 along its own x axis shows as -3 on z.
    monster.transform().SetForward({1, 0, 0});
    EXPECT_NEAR(push(row).z, -3, 0.01f) << "to its own right";
    row = TableRow(2);
    row.iValue1 = row.iValue2 = 1;
    EXPECT_NEAR(push(row).z, 2, 0.01f) << "away from the attacker";

    MonsterActor& other = fight.AddMonster("Puddle", monster.transform().position() + Vec3(3, 0, 0));
    row = TableRow(2, 5);
    row.iValue1 = 3;
    EXPECT_NEAR(push(row).x, 2, 0.01f) << "to the others";
    // A force of 1000 is cut to what covers the remaining way in one step.
    row.fValue1 = 1000;
    push(row);
    EXPECT_LT(monster.transform().position().x, other.transform().position().x + 0.01f) << "not past them";
    other.transform().SetPosition({50, 0, 50});
    EXPECT_NEAR(push(row).x, 0, 0.01f) << "nobody is near";

    monster.transform().SetForward(kForward);
    TestFight::Give(monster, Velocity, TableRow(0.5f, 0, 4));
    EXPECT_NEAR(Watch(fight, monster, Velocity).metres, 2, 0.2f);
    fight.Run(0.2f);
    EXPECT_NEAR(Length(monster.GetRigidbody()->velocity()), 0, 0.01f);
}
