/*
 * Plays the hero's leaps in a small battle scene and checks where he comes down, whom he strikes
 * and when he can be struck himself. Each test builds a Leap, starts an action by its name and
 * lets time pass until the moment it wants to look at. The flight is read from the "landing" part
 * of his model, while his own object is expected to keep its place, so "home" means that the two
 * are together again.
 */
#include "game/attacks/leap_signals.h"

#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/collider_util.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// The post boy, and foes who stand still.
struct Leap {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor2121");
    std::vector<MonsterActor*> foes;

    // The places must not be empty, and their order counts: the first foe is the one forced on him
    // as target, and an index given to IsHurt follows the same order. The scene runs two frames
    // before the AI is switched off and the target set.
    explicit Leap(const std::vector<Vec3>& places) {
        for (const Vec3& place : places) foes.push_back(&scene.AddMonster("Bollardling", place));
        scene.Frames(2);
        hero.EnableAI(false);
        for (MonsterActor* foe : foes) foe->EnableAI(false);
        hero.targetingProcessor->ForceSetTarget(*foes.front()->GetCollider());
        hero.transform().SetForward(foes.front()->transform().position());
    }

    Vec3 landing() const { return hero.object().FindInTree("landing")->transform.position(); }
    bool IsHurt(std::size_t foe) const { return foes[foe]->actorStatus->GetHPRatio() < 1; }
    // Deals a real blow in the name of the first foe and compares HP before and after, so a call
    // that returns true has also cost him HP.
    bool IsHurtWhenStruck() {
        const float before = hero.actorStatus->GetHP();
        AffectorValueLevelTableData blow;
        blow.fValue1 = 0.1f;
        hero.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::BaseDamage, blow, foes.front());
        return hero.actorStatus->GetHP() < before;
    }
    // Measures from the origin, where he starts, and ignores height. It returns false if he has
    // not come that far within the limit, so callers assert it before they go on.
    bool RunUntilAway(float metres) {
        return scene.RunUntil([&] { return Length(Flat(landing())) > metres; }, 1);
    }
};

}  // namespace

TEST(MeLeap, OnlyHisDoubleGoesToTheFoeAndComesBack) {
    Leap leap({{0, 0, 4}});
    leap.hero.actionController->PlayActionByActionName("Attack");
    ASSERT_TRUE(leap.RunUntilAway(3));
    EXPECT_FALSE(leap.IsHurtWhenStruck()) << "in the air";
    leap.scene.Run(1);
    EXPECT_TRUE(leap.IsHurt(0));
    EXPECT_LT(Length(leap.landing()), 0.01f);
    EXPECT_LT(Length(leap.hero.transform().position()), 0.01f);
    EXPECT_TRUE(leap.IsHurtWhenStruck()) << "at home";
}

TEST(MeLeap, OnABossItLandsWhereItIsSeenWhereverHeComesFrom) {
    // For the boss at z -4 he comes from the side of greater z. Stopping short at z -2.5 would
    // give way.z = 1.5 and fail, so he has to come down beside the boss or on the side of smaller
    // z.
    for (const Vec3& boss : {Vec3(0, 0, 4), Vec3(0.5f, 0, -4), Vec3(-3, 0, -3)}) {
        Leap leap({boss});
        leap.foes.front()->bossMonster = true;
        leap.hero.actionController->PlayActionByActionName("Attack");
        ASSERT_TRUE(leap.scene.RunUntil([&] { return leap.IsHurt(0); }, 1));
        const Vec3 way = Flat(leap.landing() - leap.foes.front()->transform().position());
        EXPECT_GT(Length(way), ColliderUtil::GetRadius(leap.foes.front()->GetCollider())) << "not within him";
        EXPECT_LT(way.z, 0.3f) << "not behind him";
    }
}

TEST(MeLeap, WhoIsLedOnIsHomeAtOnce) {
    Leap leap({{0, 0, 4}});
    leap.hero.actionController->PlayActionByActionName("Attack");
    ASSERT_TRUE(leap.RunUntilAway(1.5f));
    leap.hero.actionController->PlayActionByActionName("Move");
    leap.scene.Run(0.15f);
    EXPECT_LT(Length(Flat(leap.landing() - leap.hero.transform().position())), 0.01f);
    EXPECT_TRUE(leap.IsHurtWhenStruck());
    // Gives a blow that was still on its way time to arrive, so that the check below would notice
    // it.
    leap.scene.Run(0.3f);
    EXPECT_FALSE(leap.IsHurt(0)) << "and has not struck";
}

TEST(MeLeap, WhoIsSwappedOutInTheAirComesBackOnTheGroundAndCanBeHurt) {
    Leap leap({{0, 0, 4}});
    leap.hero.actionController->PlayActionByActionName("Attack");
    ASSERT_TRUE(leap.RunUntilAway(1.5f));
    leap.hero.object().SetActive(false);
    leap.scene.Frames(2);
    leap.hero.object().SetActive(true);
    leap.scene.Frames(2);
    EXPECT_LT(Length(Flat(leap.landing() - leap.hero.transform().position())), 0.01f);
    EXPECT_TRUE(leap.IsHurtWhenStruck());
}

TEST(MeLeapOn, WithItsMarkHeGoesOnToTwoMore) {
    for (const bool knows : {false, true}) {
        // From the first foe the others are about 2.7, 2.8 and 3.2 away. The nearer two are the
        // ones he goes on to, and the last stays unhurt even with the mark.
        Leap leap({{0, 0, 3}, {2.5f, 0, 4}, {2, 0, 1}, {-2.5f, 0, 1}});
        if (knows) DefaultContainerAffector::Mark(leap.hero, "NextDoor", 9);
        leap.hero.actionController->PlayActionByActionName("Attack");
        leap.scene.Run(2);
        EXPECT_TRUE(leap.IsHurt(0));
        EXPECT_EQ(leap.IsHurt(1), knows);
        EXPECT_EQ(leap.IsHurt(2), knows);
        EXPECT_FALSE(leap.IsHurt(3));
        EXPECT_LT(Length(leap.landing()), 0.01f);
    }
}

// Who leaps from foe to foe would otherwise never stand on the ground, where he can be hurt.
TEST(MeLeapOn, HeRestsAfterTheLastLeapAsAfterAnyOther) {
    Leap leap({{0, 0, 3}, {2.5f, 0, 4}, {2, 0, 1}});
    DefaultContainerAffector::Mark(leap.hero, "NextDoor", 9);
    leap.hero.EnableAI(true);
    constexpr int kFrames = 150;  // before the first of them falls
    int away = 0;
    for (int i = 0; i < kFrames; ++i) {
        leap.scene.Frames(1);
        away += Length(Flat(leap.landing())) > 0.01f;
    }
    // Multiplied before it is divided, in whole numbers: 150 * 7 / 10 = 105, so he may be away in
    // at most 104 of the 150 frames.
    EXPECT_LT(away, kFrames * 7 / 10);
}

TEST(MeLeap, TheUltimateComesDownWhereMostStand) {
    // The forced target stands alone, about 5 away from three foes who are within 1 of each other.
    // The crowd has to be struck first, although he was aimed at the single one.
    Leap leap({{0, 0, 3}, {5, 0, 4}, {5.6f, 0, 4}, {5, 0, 4.8f}});
    leap.hero.actionController->PlayActionByActionName("Ultimate");
    ASSERT_TRUE(leap.scene.RunUntil([&] { return leap.IsHurt(1); }, 2));
    EXPECT_FALSE(leap.IsHurt(0));
    EXPECT_TRUE(leap.scene.RunUntil([&] { return leap.IsHurt(0); }, 2)) << "and then where he has not been";
}
