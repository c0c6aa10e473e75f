/*
 * Plays the return to the well from tying the line to standing there again, and the cases in which
 * it must not happen. The helpers build on one another: GoToWell, AskAtWell, TieAndGoOn and
 * TieAndFall each go a step further, and ExpectAtWell checks the arrival. The tests vary what
 * happens in between: a killed program, a disturbed backend, a swapped character.
 */
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/visit_testing.h"

namespace {

void Fall(TestScene& scene) {
    const Ref<PlayerActor> hero = BattleInstanceManager::instance().playerActor;
    hero->EnableAI(false);  // strikes nobody down
    // Nearly nothing is left but not zero, so that the death comes from a foe's strike as in a
    // real fight. Tests that need it at once take away the whole HP instead.
    hero->actorStatus->SetHpRatio(0.0001f);
    ASSERT_TRUE(scene.RunUntil([hero] { return hero->actorStatus->IsDie(); }, 60)) << "who stands still is struck";
}

void GoToWell(TestScene& scene) {
    EnterRun(scene);
    VisitStage(scene, FindWell());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ReturnScrollPointIndicator/Box/Save"); }, 5));
}

/// To where it is asked whether to tie a line.
void AskAtWell(TestScene& scene) {
    GoToWell(scene);
    scene.Click("ReturnScrollPointIndicator/Box/Save");
    scene.Run(0.3f);
    ASSERT_TRUE(scene.IsShown("ReturnScrollConfirmCanvas"));
}

void TieAndGoOn(TestScene& scene) {
    AskAtWell(scene);
    scene.Click("ReturnScrollConfirmCanvas/Panel/Yes");
    // The stage after the well has foes; at the well itself nobody would strike him down.
    VisitStage(scene, FindWell() + 1);
}

void TieAndFall(TestScene& scene) {
    TieAndGoOn(scene);
    Fall(scene);
}

void ExpectAtWell(TestScene& scene) {
    ASSERT_TRUE(scene.RunUntil(
        [] {
            // Exists comes first because the pull loads the scene anew, and for a while there may
            // be no manager to ask. The gate pillar has to be shown without another touch, as the
            // well counts as used.
            return StageManager::Exists() && StageManager::instance().playStage == FindWell() &&
                   GatePillar::IsShown() && !GatePillar::instance().processing();
        },
        10));
    EXPECT_FLOAT_EQ(BattleInstanceManager::instance().playerActor->actorStatus->GetHPRatio(), 1);
    EXPECT_TRUE(StageManager::instance().returnScrollUsed);
}

}  // namespace

TEST(ReturnScroll, PullsAFallenPlayerBackToTheWellOnce) {
    TestScene scene("veteran");
    const int lines = CurrencyData::instance().returnScroll;
    TieAndFall(scene);
    ExpectAtWell(scene);
    // Read again from the instance after the scene was loaded anew: one line is gone, and the run
    // was not ended on the way.
    EXPECT_EQ(CurrencyData::instance().returnScroll, lines - 1);
    EXPECT_EQ(scene.CountCalls("EndGame"), 0);

    VisitStage(scene, FindWell() + 1);
    // returnScrollUsed is still set, so this fall has to end the run however many lines are left.
    Fall(scene);
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 10)) << "one line for each run";
}

/// Long before they have a name.
TEST(ReturnScroll, PullsWhoeverFallsOnTheFirstRoad) {
    TestScene scene("veteran");
    // Chapter and progress are set first and the scene loaded after, so that it is built for the
    // first chapter.
    PlayerData::instance().highestPlayChapter = PlayerData::instance().selectedChapter = 1;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    VisitStage(scene, FindWell());
    // Nothing is clicked here: on this road the line has to be tied without asking.
    scene.Run(0.5f);
    VisitStage(scene, FindWell() + 1);
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    hero.AddHP(-hero.GetHP());
    ExpectAtWell(scene);

    // He has read that they save him by themselves: on later roads, where others are asked, they still do.
    scene.Run(0.5f);
    // Ends the run that was just saved by the line, so that chapter 9 starts with a new one.
    ClientSaveData::instance().OnEndGame();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    OpenChapter(scene, 9, false);
    EnterRun(scene);
    // Nothing may be left over from the last run, or the check at the end would pass without a
    // line being tied.
    EXPECT_FALSE(StageManager::instance().IsSavedReturnScrollPoint());
    VisitStage(scene, FindWell());
    scene.Run(1);
    EXPECT_FALSE(scene.IsShown("ReturnScrollPointIndicator/Box/Save"));
    EXPECT_TRUE(StageManager::instance().IsSavedReturnScrollPoint());
}

TEST(ReturnScroll, AlsoPullsWhenTheProgramIsKilledMeanwhile) {
    TestScene scene("veteran");
    TieAndFall(scene);
    // One second into a pull of 3.4, before the scene is loaded anew, so the return has to come
    // from the save.
    scene.Run(1);
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ExpectAtWell(scene);
}

/// The answer gets lost, or the program ends before it comes: the line is used once, and holds.
TEST(ReturnScroll, PullsHoweverItsAnswerGetsLost) {
    using enum Backend::Disturbance::eKind;
    const Backend::Disturbance troubles[] = {{LostReply}, {Delay, 1000}, {Error}};
    for (const bool isKilled : {false, true})
        for (const Backend::Disturbance& trouble : troubles) {
            // Leaves five of the six pairs: a delayed answer is of interest when the program ends
            // before it comes.
            if (!isKilled && trouble.kind == Delay) continue;  // it only takes its time
            SCOPED_TRACE(fmt::format("killed {}, trouble {}", isKilled, int(trouble.kind)));
            TestScene scene("veteran");
            const int lines = CurrencyData::instance().returnScroll;
            scene.backend->Disturb("UseReturnScroll", trouble);
            TieAndFall(scene);
            // Waits for the request to be counted, so that the kill below falls after the sending
            // and not before it.
            ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("UseReturnScroll") == 1; }, 5));
            scene.Frames(5);
            if (isKilled) {
                scene.KillAndStartAgain();
                scene.Run(1);
            }
            Log::TakeErrors();
            scene.Click("YesNoCanvas/Panel/Yes");  // tries again, or goes on with the run
            ExpectAtWell(scene);
            // Trying again must not cost a second line, although the first request may have been
            // carried out before its answer was lost.
            EXPECT_EQ(CurrencyData::instance().returnScroll, lines - 1);
            EXPECT_EQ(scene.CountCalls("EndGame"), 0);
        }
}

TEST(ReturnScroll, EndsTheRunWhenTheLineDoesNotHold) {
    TestScene scene("veteran");
    // Unlike the troubles above, a refusal is an answer, so there is nothing to try again and the
    // run has to end.
    scene.backend->Disturb("UseReturnScroll", {Backend::Disturbance::eKind::Refusal});
    TieAndFall(scene);
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 10));
    // The fight stands still while he lies there; the scale must be back at 1 although
    // NextMapProcess, which sets it, did not bring him back.
    EXPECT_EQ(Time::scale(), 1);
}

TEST(ReturnScroll, BringsBackWhoTiedTheLine) {
    TestScene scene("veteran");
    TieAndGoOn(scene);
    // Asks for the player anew at each call, since both the swap and the return put another actor
    // in place.
    const auto actorId = [] { return BattleInstanceManager::instance().playerActor->actorId; };
    const std::string first = actorId();
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas/Content/Go"); }, 3));
    scene.Click("SwapCanvas/Content/Go");
    // The swap has to be finished before the fall, or the one who tied the line would fall himself
    // and the last check would prove nothing.
    ASSERT_TRUE(scene.RunUntil([&] { return actorId() != first; }, 5));
    Fall(scene);
    ExpectAtWell(scene);
    EXPECT_EQ(actorId(), first);
}

TEST(ReturnScroll, IsTiedNowhereElse) {
    TestScene scene("veteran");
    AskAtWell(scene);
    // The question is left unanswered, and going on to the next stage has to close it.
    VisitStage(scene, FindWell() + 1);
    EXPECT_FALSE(scene.IsShown("ReturnScrollConfirmCanvas"));
}

/// Something may still burn him there.
TEST(ReturnScroll, IsTiedByNobodyWhoHasFallen) {
    TestScene scene("veteran");
    GoToWell(scene);
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    // Falls before the click while the button is still there, so it is the click itself that must
    // have no effect.
    hero.AddHP(-hero.GetHP());
    scene.Click("ReturnScrollPointIndicator/Box/Save");
    scene.Frames(5);
    EXPECT_FALSE(scene.IsShown("ReturnScrollConfirmCanvas"));
}

/// A new hero is helped in the chapter after he came, to the end of the run.
TEST(ReturnScroll, BringsBackTheHelpForANewHero) {
    TestScene scene("veteran");
    PlayerData::instance().selectedChapter = 4;
    PlayerData::instance().mainCharacterId = "Actor1005";
    // Power level 1 and a chapter above the first make him the new hero; the scene is loaded
    // afterwards to build him from this data.
    PlayerData::instance().GetCharacterData("Actor1005")->powerLevel = 1;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    const auto help = [] {
        return BattleInstanceManager::instance().playerActor->actorStatus->GetValue(eActorStatus::AttackAddRate);
    };
    TieAndGoOn(scene);
    const float helped = help();
    // Makes sure that there is help at all, or the comparison at the end would hold with zero on
    // both sides.
    EXPECT_GT(helped, 0);
    Fall(scene);
    ExpectAtWell(scene);
    // Equal and not merely above zero: the return must neither lose the help nor add it a second
    // time.
    EXPECT_FLOAT_EQ(help(), helped);
}
