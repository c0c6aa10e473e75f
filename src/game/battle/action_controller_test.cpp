/*
 * Plays actions on a single hero in a battle scene and checks the states and cooldowns that
 * follow. Each test sets up its own LoneHero, asks for an action by name or control, and lets
 * frames or seconds pass before it looks again.
 */
#include "game/battle/action_controller.h"

#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"

namespace {

struct LoneHero : BattleScene {
    LoneHero() {
        // With the AI on, the hero could start actions of his own between the steps of a test.
        hero.EnableAI(false);
        Frames(2);
    }
    bool Is(eMecanimState state) { return actions.mecanimState->IsState(state); }
    bool Play(const char* actionName) { return actions.PlayActionByActionName(actionName); }

    // Members are initialised in this order and before the constructor body, so hero must stay
    // ahead of the two references taken from it.
    PlayerActor& hero = AddHero("Actor0201");
    ActionController& actions = *hero.actionController;
    CooltimeProcessor& cooltimes = *hero.cooltimeProcessor;
};

}  // namespace

TEST(ActionController, AnAttackWaitsForItsCooltime) {
    LoneHero scene;
    EXPECT_TRUE(scene.Is(eMecanimState::Idle));
    EXPECT_TRUE(scene.Play("Attack"));
    // The first play has already applied the attack delay, so the second is refused within the
    // same frame.
    EXPECT_FALSE(scene.Play("Attack"));
    scene.Frames(2);
    EXPECT_TRUE(scene.Is(eMecanimState::Attack));
    EXPECT_FALSE(scene.Is(eMecanimState::Idle));
    scene.Run(0.85f);
    EXPECT_TRUE(scene.Is(eMecanimState::Idle)) << "the animation leads back by itself";
    EXPECT_TRUE(scene.Play("Attack"));
}

TEST(ActionController, AnAttackThatNeverStruckCostsNothing) {
    LoneHero scene;
    scene.Play("Attack");
    scene.Frames(3);
    EXPECT_TRUE(scene.Play("Move"));
    // Three frames are too short for the strike, so Move broke the attack off and lifted its
    // cooldown.
    EXPECT_FALSE(scene.cooltimes.CheckCooltime("Attack"));

    scene.Run(0.5f);
    scene.Play("Attack");
    scene.Run(0.4f);  // it strikes after 0.2 s
    EXPECT_TRUE(scene.Play("Move"));
    EXPECT_TRUE(scene.cooltimes.CheckCooltime("Attack"));
}

// A player who stops walking just when the walk begins anew must be able to attack.
TEST(ActionController, NoStateOutlivesItsAnimation) {
    LoneHero scene;
    // Stops the walk after each count from 20 to 89 frames, so that some stops fall close to the
    // point where the animation starts over.
    for (int frames = 20; frames < 90; ++frames) {
        scene.Play("Move");
        scene.Frames(frames);
        scene.Play("Idle");
        scene.Run(0.5f);
        ASSERT_FALSE(scene.Is(eMecanimState::Move)) << frames;
        ASSERT_TRUE(scene.Is(eMecanimState::Idle)) << frames;
    }
}

TEST(ActionController, TheUltimateSpendsAllSp) {
    LoneHero scene;
    scene.hero.actorStatus->SetSpRatio(1);
    EXPECT_TRUE(scene.actions.PlayActionByControl(eControllerType::UltimateSkillSlot, eInputType::Tab));
    EXPECT_TRUE(scene.Is(eMecanimState::Ultimate)) << "at once, so that nothing else begins in this frame";
    // PlayAction has entered the Ultimate state by hand, so Move is refused before a single frame
    // has passed.
    EXPECT_FALSE(scene.Play("Move"));
    scene.Frames(2);
    EXPECT_TRUE(scene.Is(eMecanimState::Ultimate));
    EXPECT_EQ(scene.hero.actorStatus->GetSP(), 0);
    scene.Run(2);
    EXPECT_TRUE(scene.Is(eMecanimState::Idle));
}
