/*
 * Builds a battle scene in which an actor's attack signal is a conditional random choice, asks for
 * attacks one after another and compares the states drawn. The choice is written as JSON, and
 * AttackOf reads the result from the animator's next state. Very uneven weights make one state all
 * but certain, so that when another comes, a rule must have kept the heavy one out.
 */
#include "game/battle/control_states.h"

#include <map>
#include <set>

#include "game/battle/action_controller.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// A monster whose attack chooses between going and standing; the hero stands 5 m away.
struct Choice : BattleScene {
    // The rule is put in front of the entry list, so it has to end with a comma.
    explicit Choice(const std::string& entries, const std::string& rule = "")
        : hero(AddHero("Actor0201", {0, 0, 5})), monster(AddMonster("Puddle", Vec3(0), Signal(entries, rule))) {
        Frames(2);
        hero.EnableAI(false);
        monster.EnableAI(false);
        // The distance tests fail without a target. It is set by hand, after the AI has been
        // switched off.
        monster.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    }
    static std::string Signal(const std::string& entries, const std::string& rule) {
        return R"({ "type": "PlayRandomStateWithCondition", )" + rule + R"("randomStateWithConditionInfoList": [)" +
               entries + "] }";
    }
    std::string Attack() { return AttackOf(monster); }
    /// What somebody plays when he is asked to attack.
    std::string AttackOf(const Actor& actor) {
        Animator& animator = *actor.actionController->animator;
        // Going through Idle leaves the choosing state, which clears its last target. Without
        // that, the next entry could be ignored as still on its way.
        animator.Play(AnimatorHash("Idle"), 0);
        Frames(1);
        animator.Play(AnimatorHash("Attack"), 0);
        Frames(1);
        // Read after a single frame, while the blend to the drawn state is still under way.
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
    // At 5 m only Idle holds, and at 2 m only Move. Repeating the draw would show a mistake that
    // equal weights might hide once.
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
    // The cooltime of one second is over by now, so it is the limit of two plays that keeps Move
    // out.
    EXPECT_EQ(scene.Attack(), "Idle") << "twice at most";
}

TEST(PlayRandomStateWithCondition, DrawsNothingTwiceWhileThereIsAnother) {
    Choice scene(R"({ "stateName": "Move", "weight": 100000 }, { "stateName": "Idle", "weight": 1,
                      "useDistance1": true, "distanceCompareType1": "Greater", "distanceParameter1": 3 })",
                 R"("neverTwice": true, )");
    EXPECT_EQ(scene.Attack(), "Move");
    EXPECT_EQ(scene.Attack(), "Idle");
    // Both have been seen within ten seconds, so the one seen longer ago comes, which is Move.
    EXPECT_EQ(scene.Attack(), "Move");
    // At 2 m Idle no longer holds. Move is alone in the list and stays, though it was shown a
    // moment ago.
    scene.hero.transform().SetPosition({0, 0, 2});
    EXPECT_EQ(scene.Attack(), "Move") << "there is no other";
}

// Two of three attacks took turns until the boss fell, and the third was never seen.
TEST(PlayRandomStateWithCondition, LetsAThirdOneHaveItsTurn) {
    Choice scene(R"({ "stateName": "Move", "weight": 100000 }, { "stateName": "Idle", "weight": 100000 },
                    { "stateName": "Die", "weight": 1 })",
                 R"("neverTwice": true, )");
    // The list is evaluated from left to right. After two draws the third state alone is fresh, so
    // its weight of 1 against 100000 does not matter.
    const std::set<std::string> seen = {scene.Attack(), scene.Attack(), scene.Attack()};
    EXPECT_EQ(seen.size(), 3);
}

// The Great Net flung her parasols every third time, and her second half was hardly seen.
TEST(PlayRandomStateWithCondition, RatherDrawsWhatWasSeenLeast) {
    Choice scene(R"({ "stateName": "Idle", "weight": 1 })");
    const std::string acts = R"({ "stateName": "Fish", "weight": 20 }, { "stateName": "Mend", "weight": 1 },
        { "stateName": "Sweep", "weight": 1 }, { "stateName": "Cheer", "weight": 1 })";
    PlayerActor& juggler = scene.AddHero("Actor0201", {3, 0, 0}, Choice::Signal(acts, R"("neverTwice": true, )"));
    scene.Frames(2);
    juggler.EnableAI(false);
    std::map<std::string, int> times;
    for (int i = 0; i < 48; ++i) ++times[scene.AttackOf(juggler)];
    // Strict turns give 48 / 4 = 12 showings each. By weight alone, Fish would take 20 of 23
    // draws, about 42 of the 48.
    for (const char* act : {"Fish", "Mend", "Sweep", "Cheer"}) EXPECT_NEAR(times[act], 12, 2) << act;
}

// Whoever came back to a boss saw the same film again.
TEST(PlayRandomStateWithCondition, LetsABossBeginUnlikeTheLastTime) {
    Choice scene(
        R"({ "stateName": "Move", "weight": 100000, "actionCountLimit": 1 }, { "stateName": "Idle", "weight": 1 })",
        R"("neverTwice": true, )");
    // Openings are remembered for bosses only, so without this the second fight could begin with
    // Move again.
    scene.monster.bossMonster = true;
    EXPECT_EQ(scene.Attack(), "Move");
    // Switching the object off and on clears counts and showings, so Move has its one play again
    // and only the remembered opening stands against it.
    scene.monster.object().SetActive(false);
    scene.monster.object().SetActive(true);
    scene.Frames(2);
    scene.monster.EnableAI(false);
    EXPECT_EQ(scene.Attack(), "Idle");
    // The mark on the old opening went with the first choice. Move is fresh again as an entry that
    // comes once, while Idle has just been seen.
    EXPECT_EQ(scene.Attack(), "Move") << "what he begins with otherwise comes next";
}
