#include "game/battle/control_states.h"

#include <set>

#include "game/battle/action_controller.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// A monster whose attack chooses between going and standing; the hero stands 5 m away.
struct Choice : BattleScene {
    explicit Choice(const std::string& entries, const std::string& rule = "")
        : hero(AddHero("Actor0201", {0, 0, 5})), monster(AddMonster("Puddle", Vec3(0), Signal(entries, rule))) {
        Frames(2);
        hero.EnableAI(false);
        monster.EnableAI(false);
        monster.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    }
    static std::string Signal(const std::string& entries, const std::string& rule) {
        return R"({ "type": "PlayRandomStateWithCondition", )" + rule + R"("randomStateWithConditionInfoList": [)" +
               entries + "] }";
    }
    /// What it plays when it is asked to attack.
    std::string Attack() {
        Animator& animator = *monster.actionController->animator;
        animator.Play(AnimatorHash("Idle"), 0);
        Frames(1);
        animator.Play(AnimatorHash("Attack"), 0);
        Frames(1);
        return animator.GetNextStateInfo().state->name;
    }

    PlayerActor& hero;
    MonsterActor& monster;
};

}  // namespace

TEST(PlayRandomStateWithCondition, DrawsOnlyWhatMayBeNow) {
    Choice scene(R"({ "stateName": "Move", "weight": 1, "useDistance1": true, "distanceCompareType1": "Little",
                      "distanceParameter1": 3 },
                    { "stateName": "Idle", "weight": 1, "useDistance1": true, "distanceCompareType1": "Greater",
                      "distanceParameter1": 3 })");
    for (int i = 0; i < 5; ++i) EXPECT_EQ(scene.Attack(), "Idle");
    scene.hero.transform().SetPosition({0, 0, 2});
    for (int i = 0; i < 5; ++i) EXPECT_EQ(scene.Attack(), "Move");
}

TEST(PlayRandomStateWithCondition, KeepsLimitsAndCooltimes) {
    Choice scene(R"({ "stateName": "Move", "weight": 100000, "actionCountLimit": 2, "actionCooltime": 1 },
                    { "stateName": "Idle", "weight": 1 })");
    EXPECT_EQ(scene.Attack(), "Move");
    EXPECT_EQ(scene.Attack(), "Idle") << "not again so soon";
    scene.Run(1.1f);
    EXPECT_EQ(scene.Attack(), "Move");
    scene.Run(1.1f);
    EXPECT_EQ(scene.Attack(), "Idle") << "twice at most";
}

TEST(PlayRandomStateWithCondition, DrawsNothingTwiceWhileThereIsAnother) {
    Choice scene(R"({ "stateName": "Move", "weight": 100000 }, { "stateName": "Idle", "weight": 1,
                      "useDistance1": true, "distanceCompareType1": "Greater", "distanceParameter1": 3 })",
                 R"("neverTwice": true, )");
    EXPECT_EQ(scene.Attack(), "Move");
    EXPECT_EQ(scene.Attack(), "Idle");
    EXPECT_EQ(scene.Attack(), "Move");
    scene.hero.transform().SetPosition({0, 0, 2});
    EXPECT_EQ(scene.Attack(), "Move") << "there is no other";
}

// Two of three attacks took turns until the boss fell, and the third was never seen.
TEST(PlayRandomStateWithCondition, LetsAThirdOneHaveItsTurn) {
    Choice scene(R"({ "stateName": "Move", "weight": 100000 }, { "stateName": "Idle", "weight": 100000 },
                    { "stateName": "Die", "weight": 1 })",
                 R"("neverTwice": true, )");
    const std::set<std::string> seen = {scene.Attack(), scene.Attack(), scene.Attack()};
    EXPECT_EQ(seen.size(), 3);
}

// Whoever came back to a boss saw the same film again.
TEST(PlayRandomStateWithCondition, LetsABossBeginUnlikeTheLastTime) {
    Choice scene(
        R"({ "stateName": "Move", "weight": 100000, "actionCountLimit": 1 }, { "stateName": "Idle", "weight": 1 })",
        R"("neverTwice": true, )");
    scene.monster.bossMonster = true;
    EXPECT_EQ(scene.Attack(), "Move");
    scene.monster.object().SetActive(false);
    scene.monster.object().SetActive(true);
    scene.Frames(2);
    scene.monster.EnableAI(false);
    EXPECT_EQ(scene.Attack(), "Idle");
    EXPECT_EQ(scene.Attack(), "Move") << "what he begins with otherwise comes next";
}
