/*
 * Checks what passes from one hero to the next in a swap (share of health, gauge, level packs,
 * stage penalty) and what a penalty does to a hero's numbers, his look and the messages about it.
 * A swap is played by setting standbySwapPlayerActor, then adding or activating the newcomer, then
 * running two frames, after which playerActor is the newcomer. Most tests use a bare BattleScene;
 * the one that reads messages plays a loaded chapter up to its first stage. Battle, level pack and
 * stage state is reached through singletons, so a test often sets up both the hero and a manager.
 */
#include "game/battle/player_actor.h"

#include "data/stage_rows.h"
#include "engine/core/scene.h"
#include "engine/movement/base_character_controller.h"
#include "game/account/player_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"
#include "game/run/road_player_testing.h"

namespace {

/// What goes with a character over the ground stands beside it in the scene.
int CountShown(const char* effect) {
    // Only roots are searched, so an effect hung under a character would not be counted. An effect
    // that still exists but is switched off counts as gone.
    const auto& roots = Scene::roots();
    return int(std::count_if(roots.begin(), roots.end(), [=](const SceneObject* object) {
        return object->name == effect && object->activeSelf();
    }));
}

/// Two characters of a run: Pell, who plays, and Marrit, who comes in with the first swap.
struct TwoCharacters : BattleScene {
    // The member pell is initialised before this body runs, so he is already in the scene for
    // these two frames.
    TwoCharacters() { Frames(2); }
    void SwapToMarrit() {
        // The flag has to stand before the newcomer appears, and it is set anew for each swap.
        BattleInstanceManager::instance().standbySwapPlayerActor = true;
        if (marrit) {
            // From the second swap on it is the same Marrit who returns, with whatever she
            // remembers. A new object would count as a first arrival again.
            marrit->object().SetActive(true);
        } else {
            // She is built from the same address as Pell and gets another actorId before the next
            // frame runs, so that she counts as a second character.
            marrit = AddHero("Actor0201", {3, 0, 0});
            marrit->actorId = "Actor1002";
        }
        Frames(2);
    }
    void SwapToPell() {
        BattleInstanceManager::instance().standbySwapPlayerActor = true;
        pell.object().SetActive(true);
        Frames(2);
    }

    PlayerActor& pell = AddHero("Actor0201");
    // Empty until the first swap, which is how SwapToMarrit tells a first arrival from a return.
    Ref<PlayerActor> marrit;
};

}  // namespace

TEST(PlayerActor, AFirstSwapHealsAndLaterOnesHandOver) {
    TwoCharacters run;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    EXPECT_EQ(battle.playerActor, &run.pell);
    run.pell.actorStatus->SetHpRatio(0.5f);
    // A low gauge makes the 1 that is read after the first swap telling: handed over as it was, it
    // would read 0.2. Health goes from 0.5 to 0.75.
    run.pell.actorStatus->SetSpRatio(0.2f);
    run.pell.skillProcessor->AddLevelPack("AtkBest", false, 0);
    // The pack is noted at the hero's own processor and, under his id, at the manager. Marrit has
    // a processor of her own and must still arrive with one stack.
    LevelPackDataManager::instance().AddLevelPack("Actor0201", "AtkBest");

    run.SwapToMarrit();
    EXPECT_EQ(battle.playerActor, run.marrit);
    EXPECT_FALSE(run.pell.object().activeSelf());
    EXPECT_FLOAT_EQ(run.marrit->actorStatus->GetSPRatio(), 1);
    EXPECT_FLOAT_EQ(run.marrit->actorStatus->GetHPRatio(), 0.75f) << "half, and the heal of the first time";
    EXPECT_EQ(CountShown("UltimateCircle"), 1) << "she comes with a full gauge";
    EXPECT_EQ(run.marrit->skillProcessor->GetLevelPackStackCount("AtkBest"), 1);

    // Both numbers differ from the 0.5 and 0.2 that Pell left with, so he cannot pass by coming
    // back with his own old ones.
    run.marrit->actorStatus->SetHpRatio(0.3f);
    run.marrit->actorStatus->SetSpRatio(0.4f);
    run.SwapToPell();
    EXPECT_EQ(battle.playerActor, &run.pell);
    EXPECT_FLOAT_EQ(run.pell.actorStatus->GetHPRatio(), 0.3f);
    EXPECT_FLOAT_EQ(run.pell.actorStatus->GetSPRatio(), 0.4f);
    // One stack, not two: coming back must not add the pack on top of what he already has.
    EXPECT_EQ(run.pell.skillProcessor->GetLevelPackStackCount("AtkBest"), 1);
    run.SwapToMarrit();
    EXPECT_FLOAT_EQ(run.marrit->actorStatus->GetHPRatio(), 0.3f) << "no second heal";
}

TEST(PlayerActor, ReachesAsFarAsBeforeWhenHeComesBack) {
    TwoCharacters run;
    // The range is the table's plus addAttackRange, and the pack raises it. After two swaps the
    // addition must be neither lost nor made twice.
    const float reach = run.pell.playerAI->currentAttackRange();
    run.pell.skillProcessor->AddLevelPack("LongChain", false, 0);
    LevelPackDataManager::instance().AddLevelPack("Actor0201", "LongChain");
    const float farther = run.pell.playerAI->currentAttackRange();
    // Without this a pack that does nothing would let the last comparison pass.
    ASSERT_GT(farther, reach);
    run.SwapToMarrit();
    run.SwapToPell();
    EXPECT_FLOAT_EQ(run.pell.playerAI->currentAttackRange(), farther);
}

TEST(PlayerActor, APenaltyGoesWithTheStageNotTheCharacter) {
    TwoCharacters run;
    const float attack = run.pell.actorStatus->GetValue(eActorStatus::Attack);
    run.pell.RefreshStagePenaltyAffector("Glare", false);
    // Glare takes a fifth: an attack of 100 would be 80.
    EXPECT_FLOAT_EQ(run.pell.actorStatus->GetValue(eActorStatus::Attack), attack * 0.8f);
    run.pell.RefreshStagePenaltyAffector("Rust", false);
    // Rust replaces Glare instead of joining it, and it leaves Pell's attack alone. It still stays
    // on record as the current penalty, which is what Marrit has to take over below.
    EXPECT_FLOAT_EQ(run.pell.actorStatus->GetValue(eActorStatus::Attack), attack);
    run.SwapToMarrit();
    // Two empty entries would be equal as well, so the row has to exist before the two are
    // compared.
    ASSERT_TRUE(run.marrit->currentStagePenaltyTableData);
    EXPECT_EQ(run.marrit->currentStagePenaltyTableData, run.pell.currentStagePenaltyTableData);
}

TEST(PlayerActor, TakesOverTheShareOfHealthThatAPenaltyLeaves) {
    BattleScene scene;
    PlayerActor& pell = scene.AddHero("Actor0201");
    scene.Frames(2);
    pell.RefreshStagePenaltyAffector("DryRot", false);
    // The ratio is set after the penalty, so it is half of the health that the penalty leaves. The
    // newcomer takes over that share, and the heal makes 0.75 of it.
    pell.actorStatus->SetHpRatio(0.5f);
    BattleInstanceManager::instance().standbySwapPlayerActor = true;
    PlayerActor& teasel = scene.AddHero("Actor0030");
    scene.Frames(2);
    EXPECT_FLOAT_EQ(teasel.actorStatus->GetHPRatio(), 0.75f) << "half, and the heal of the first time";
}

TEST(PlayerActor, IsAsFastAsEverWhereAPenaltyEnds) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0104");
    scene.Frames(2);
    // Both are read before any penalty, because the end of one must lead back to exactly these
    // values.
    const float speed = hero.baseCharacterController->speed(), attackSpeed = hero.actionController->attackAniSpeedRatio;
    hero.RefreshStagePenaltyAffector("ThickAir", false);
    EXPECT_FLOAT_EQ(hero.baseCharacterController->speed(), speed * 0.8f);
    hero.RefreshStagePenaltyAffector("Rust", false);
    EXPECT_FLOAT_EQ(hero.baseCharacterController->speed(), speed);
    EXPECT_FLOAT_EQ(hero.actionController->attackAniSpeedRatio, attackSpeed);
}

TEST(PlayerActor, APenaltyIsSeenOnHimAloneAndOnlyWhileHeFeelsIt) {
    TwoCharacters run;
    // With true as second argument the penalty is also shown; the tests that compare only numbers
    // pass false. The second that follows gives the effect time to appear or to go.
    const auto shown = [&](const char* penalty) {
        run.pell.RefreshStagePenaltyAffector(penalty, true);
        run.Run(1);
        return CountShown("StagePaneltyEffect");
    };
    EXPECT_EQ(shown("Glare"), 1);
    // The same penalty again must not put a second effect beside the first.
    EXPECT_EQ(shown("Glare"), 1) << "on the next stage";
    EXPECT_EQ(shown("Rust"), 0) << "he is not of brass";
    EXPECT_EQ(shown("Glare"), 1);
    run.SwapToMarrit();
    // The effect is a root of the scene and no child of Pell, so switching him off does not hide
    // it by itself.
    EXPECT_EQ(CountShown("StagePaneltyEffect"), 0) << "he has gone";
}

TEST(PlayerActor, ReadsOnceOfAPenaltyThatHeFeels) {
    TestScene scene("veteran");
    PlayerData::instance().selectedChapter = 1;  // it weakens nobody, and no foe there has a trick to tell of
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    RoadPlayer player(scene);
    // The hero is fetched through playerActor right after this, so the test has to stop here if
    // the stage is not reached.
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    // Whoever the run began with takes the id that Glare weakens and Rust does not.
    hero.actorId = "Actor0201";
    hero.EnableAI(false);  // it would complain that nobody is near
    const auto read = [&](const char* penalty) {
        hero.actorStatus->SetHpRatio(1);  // he lets himself be struck
        // Four seconds let an earlier message end, and the half second further down lets a new one
        // appear. If none is shown the lambda returns an empty text, so "" in the checks means
        // silence.
        scene.Run(4);
        hero.RefreshStagePenaltyAffector(penalty, true);
        scene.Run(0.5f);
        return TestScene::IsShown("BattleToastCanvas") ? TestScene::TextOf("BattleToastCanvas/Toast/Message") : "";
    };
    EXPECT_EQ(read("Rust"), "") << "he is not of brass";
    // "You hit far harder now" was followed two seconds later by what the place takes away.
    const std::string goodNews = GetString("GameUI_FallsAtOnceHere", "Puddle");
    // It lasts 8 seconds and read looks after 4.5, so it is still up and the penalty has to hold
    // its tongue. The further 4 seconds make 8.5, when it is over.
    BattleToastCanvas::instance().ShowToast(goodNews, 8);
    EXPECT_EQ(read("Glare"), goodNews);
    scene.Run(4);
    const std::string praise = read("Glare");  // in another room
    // Glare leaves 0.8 of the attack, and 1 / 0.8 = 1.25: somebody without the penalty hits 25%
    // harder.
    EXPECT_TRUE(praise.ends_with(" would hit 25% harder here.")) << praise;
    EXPECT_FALSE(praise.starts_with("Pell")) << "nobody hears what is wrong with his favourite";
    EXPECT_EQ(read("Glare"), "") << "on the next stage";
    EXPECT_EQ(read(""), "") << "a stage without";
    EXPECT_EQ(read("Glare"), "") << "it is back";
    StageManager::instance().spawnPowerSourcePrefab = true;
    EXPECT_EQ(read("Glare"), "") << "at the well he knows it";
}

TEST(PlayerActor, NoNextWalkTellsOfAPenaltyAgain) {
    BattleScene scene;
    scene.BecomeRoom();
    for (const char* own : {"Actor0201", "Actor1002"}) PlayerData::instance().AddNewCharacter(own, "", 1, false);
    int told = 0;
    // The second hero is a new object, so what has been told must be remembered outside the hero.
    for (const float x : {0.f, 3.f}) {  // each walk has a hero of its own
        PlayerActor& hero = scene.AddHero("Actor0201", {x, 0, 0});
        scene.Frames(2);
        hero.RefreshStagePenaltyAffector("Glare", true);
        scene.Run(0.5f);
        // Adds 1 if a message is up. The 4 seconds that follow clear it away, or the second round
        // would count the first one's message.
        told += BattleToastCanvas::IsShown();
        scene.Run(4);
    }
    EXPECT_EQ(told, 1);
}
