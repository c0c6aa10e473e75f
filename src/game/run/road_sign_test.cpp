/*
 * Checks on real stages when a sign appears, whom it gives way to and when it stays away, and then
 * other things met on the road: the card of a boss, lamps, portals and the advice to send another
 * hero. A test loads an account, enters the run and jumps to a stage, then either lets a
 * RoadPlayer play or steers the hero itself while frames pass. The last tests share the helpers
 * that lead to one boss and note whether he is asked on the way.
 */
#include <algorithm>

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/road_sign.h"
#include "game/run/visit_testing.h"

/// The post has a word of its own.
TEST(RoadSign, ItsLessonEndsWithTheFight) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kFirstFight = 2;
    VisitStage(scene, kFirstFight);
    const auto isShown = [] { return TestScene::IsShown("MultipleLineIndicator/Screen/Lesson"); };
    ASSERT_TRUE(scene.RunUntil(isShown, 3));
    // The player fights as a person would, so the post appears because the stage was won.
    ASSERT_TRUE(RoadPlayer(scene).PlayUntil([] { return GatePillar::IsShown(); }, 60));
    // The sign learns of the post in its own update, so it needs a moment to go.
    scene.Frames(2);
    EXPECT_FALSE(isShown());

    // Nor does it begin anew for who comes back there.
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby() && GatePillar::IsShown(); }, 10));
    // Two seconds are far more than the 0.4 after which a sign would first show.
    EXPECT_FALSE(scene.RunUntil(isShown, 2));
}

/// Under whoever is struck all the time the ground is always red: he never read what the rings around the holes ask for.
TEST(RoadSign, TheRuleOfARoomIsReadWhileFoesPress) {
    constexpr int kPit = 2;
    TestScene scene("veteran");
    EnterRun(scene);
    OpenChapter(scene, 6, false);
    VisitStage(scene, kPit);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    // He stays where he is and doesn't strike, so the foes keep aiming at the same ground.
    hero.EnableAI(false);
    int frames = 0, red = 0;
    for (int i = 0; i < 360; ++i) {
        scene.Frames(1);
        // Healed on every frame, as he takes whatever comes.
        hero.actorStatus->SetHpRatio(1);
        frames += TestScene::IsShown("MultipleLineIndicator/Screen/Lesson");
        red += WarnedGround::instance().IsNear(hero.transform().position(), 0);
    }
    // Proves that there was red ground under him at all. Without it the next line would say
    // nothing about a rule being shown in spite of it.
    EXPECT_GT(red, 10);
    EXPECT_GT(frames, 150);
}

/// Two lines at once are none.
TEST(RoadSign, GivesWayToRedGroundAndComesBackUntilHeStrikes) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kFirstFight = 2;
    VisitStage(scene, kFirstFight);
    const auto isShown = [] { return TestScene::IsShown("MultipleLineIndicator/Screen/Lesson"); };
    RoadPlayer player(scene);
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    float side = 0;
    int comes = 0, both = 0;
    bool was = false, warned = false;
    for (int i = 0; i < 1500; ++i) {
        // He turns by 1.2 degrees a frame, 1800 in all, which makes five rounds. As long as he
        // walks he doesn't strike, so the lesson isn't learnt.
        player.Walk(AngleAxis(side += 1.2f, kUp) * kForward);
        scene.Frames(1);
        const bool isRed = WarnedGround::instance().IsNear(hero->transform().position(), 0);
        // Counts frames in which the lesson shares the screen with a toast or with red ground
        // beneath him.
        both += isShown() && (BattleToastCanvas::IsShown() || isRed);
        warned |= isRed;
        comes += isShown() && !was;
        was = isShown();
    }
    ASSERT_TRUE(warned);
    // The sign may notice a frame or so late that it has to go, so fewer than three frames for
    // each appearance are allowed.
    EXPECT_LT(both, 3 * comes) << "frames";
    EXPECT_GE(comes, 2) << "he has not let go yet";
    // Standing still lets him strike. After that the lesson must not return, though the 3 seconds
    // watched are longer than its pause of 2.
    player.StandStill();
    scene.Run(4);
    EXPECT_FALSE(scene.RunUntil([&] { return isShown(); }, 3));
}

// "Twice more!" lay on "Beat the Honeyjar three times."
TEST(RoadSign, TheNewerOfTwoIsReadAlone) {
    TestScene scene("veteran");
    EnterRun(scene);
    OpenChapter(scene, 3, false);
    VisitStage(scene, 5);
    // Signs make way for what is more urgent: nobody fights, and what is called out there has been read.
    for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList()) foe->EnableAI(false);
    BattleInstanceManager::instance().playerActor->EnableAI(false);
    // Time for the signs of the stage itself to be over, so that only the two made below can be
    // read.
    scene.Run(6);
    const auto read = [] {
        std::vector<std::string> words;
        for (const SceneObject* root : Scene::roots()) {
            std::vector<MultipleLineIndicatorCanvas*> signs;
            root->GetAllInChildren(signs);
            for (const MultipleLineIndicatorCanvas* sign : signs)
                if (sign->activeAndEnabled()) words.push_back(sign->contextText->text);
        }
        // Gathers the words of all signs that are shown, so two at once would give two entries and
        // fail the comparison.
        return words;
    };
    // The first sign is neither removed nor over when the second one comes: a second has passed,
    // and a rule stays for 4. It can vanish only because the newer one ends it.
    for (const char* key : {"Stand_3", "Stand_More2"}) {
        const Ref<SceneObject> sign = Instantiate(LoadNow("RoadSign"));
        sign->Need<RoadSign>().uiStringKey = key;
        scene.Run(1);
        EXPECT_EQ(read(), std::vector<std::string>{GetString(key)});
    }
}

// "Take the portal to the big foe" lay on the hero who had taken it.
TEST(RoadSign, OnceItIsReadItLiesOnNoHero) {
    // The same 2.5 seconds as in RoadSign. With 0.6 more it comes to 3.1, still below the 4 of a
    // rule, so in the round without the hero the sign must still be there.
    constexpr float kRead = 2.5f, kLonger = 0.6f;
    TestScene scene("veteran");
    EnterRun(scene);
    OpenChapter(scene, 3, false);
    VisitStage(scene, 5);
    for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList()) foe->EnableAI(false);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    scene.Run(6);
    const auto isShown = [] { return TestScene::IsShown("MultipleLineIndicator/Screen/Lesson"); };
    for (const bool comesBehind : {false, true}) {
        const Ref<SceneObject> sign = Instantiate(LoadNow("RoadSign"));
        sign->Need<RoadSign>().uiStringKey = "Stand_3";
        ASSERT_TRUE(scene.RunUntil(isShown, 2));
        scene.Run(kRead);
        EXPECT_TRUE(isShown());
        for (float seconds = 0; seconds < kLonger && isShown(); seconds += Time::kStep) {
            const Vec3 plate = TestScene::Find("MultipleLineIndicator/Screen/Lesson")->transform.position();
            const Ray sight = Camera::main()->ScreenPointToRay(Vec2(plate));
            // Where the line of sight through the plate meets the ground. From a height of 10 with
            // a direction that falls by 0.5, 10 / -0.5 is -20, so it lies 20 along the ray, at
            // height 0.
            const Vec3 behind = sight.origin - sight.direction * (sight.origin.y / sight.direction.y);
            // Set anew on each frame, as the place under the plate is worked out from where the
            // plate is now.
            if (comesBehind) hero.transform().SetPosition(behind);
            scene.Frames(1);
        }
        EXPECT_EQ(isShown(), !comesBehind);
        // Else the first sign would still be up when the next round waits for its own.
        Destroy(sign.Get());
        scene.Run(1);
    }
}

TEST(RoadSign, WhoTapsTheCardOfTheBossSetsOutForHim) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kBeforeTheBoss = 3;
    VisitStage(scene, kBeforeTheBoss);
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return TestScene::IsShown("BossSign/Box"); }, 60));
    player.StandStill();
    scene.Run(1);
    // He must not be on his way yet, so that what follows is the work of the tap on the card.
    ASSERT_FALSE(GatePillar::instance().processing());
    Hand::Tap(Hand::PixelOf(*TestScene::Find("BossSign/Box")));
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

// The same sentence stood at the lamp and two seconds later over him.
TEST(RoadSign, WhatHelpsAgainstABossIsToldOnceWhenHeComes) {
    constexpr int kBeforeTheBoss = 9;
    TestScene scene("veteran");
    OpenChapter(scene, 2, false);
    EnterRun(scene);
    VisitStage(scene, kBeforeTheBoss);
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return TestScene::IsShown("BossSign/Box"); }, 90));
    player.StandStill();
    scene.Run(3);
    // The card keeps quiet about the trick, which is left for the toast when the boss comes.
    EXPECT_FALSE(TestScene::IsShown("BossSign/Box/Prize"));
    Hand::Tap(Hand::PixelOf(*TestScene::Find("BossSign/Box")));
    ASSERT_TRUE(scene.RunUntil([] { return BossMonsterGaugeCanvas::IsShow(); }, 15));
    const std::string trick = GetString("MonsterDesc_TollKeeper");
    // Only a second is allowed after his gauge appears, so it has to be said at his entrance and
    // not later in the fight.
    EXPECT_TRUE(scene.RunUntil(
        [&] { return BattleToastCanvas::IsShown() && TestScene::TextOf("BattleToastCanvas/Toast/Message") == trick; },
        1));
}

// It was first said after the second defeat.
TEST(RoadSign, TheCardOfABossOnOpenWaterSaysWhoIsTooWeakForHim) {
    constexpr int kOpenWater = 18, kBossLamp = 6;
    for (const bool isTooWeak : {true, false}) {
        TestScene scene("sea");
        EnterRun(scene);
        OpenChapter(scene, kOpenWater, true);
        const int level = OpenWater::LevelToWin(kBossLamp);
        const std::string& actorId = BattleInstanceManager::instance().playerActor->actorId;
        // One level short of what is advised, or just enough. The advice has to be there in the
        // first case and absent in the second, which fixes the border exactly.
        PlayerData::instance().GetCharacterData(actorId)->powerLevel = isTooWeak ? level - 1 : level;
        // All lamps before the boss are visited in order, and the last of them is where his card
        // hangs.
        for (int lamp = 1; lamp < kBossLamp; ++lamp) VisitStage(scene, lamp);
        ASSERT_TRUE(RoadPlayer(scene).PlayUntil([] { return TestScene::IsShown("BossSign/Box"); }, 90));
        const std::string card = TestScene::TextOf("BossSign/Box/Prize");
        EXPECT_EQ(card.find(GetString("GameUI_LevelAdvised", level)) != std::string::npos, isTooWeak) << card;
        // One line break at most means two lines at most.
        EXPECT_LE(std::ranges::count(card, '\n'), 1) << "six lines stood there: " << card;
    }
}

TEST(Road, SomebodyTakesTheLightAndTheBeginnerBringsItBack) {
    TestScene scene("new");
    EnterRun(scene);
    VisitStage(scene, 1);
    // The lamp has to go out first, or finding it lit at the end would prove nothing.
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("SpawnBoardwalk/Lamps3/Lit"); }, 4));
    ASSERT_TRUE(RoadPlayer(scene).PlayUntil([] { return GatePillar::IsShown(); }, 30));
    EXPECT_TRUE(TestScene::IsShown("SpawnBoardwalk/Lamps3/Lit"));
    EXPECT_FALSE(TestScene::IsShown("SpawnBoardwalk/Lamps3/Dark"));
}

TEST(Road, WhoStaysWithADarkLampLightsIt) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 5, false);
    VisitStage(scene, 3);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    const Vec3 lamp = TestScene::Find("Stand5T/Lamp0")->transform.position();
    // Puts him so far from the lamp, lets time pass and tells whether it burns by then.
    const auto standBeside = [&](float metres, float seconds) {
        hero.transform().SetPosition(lamp + kForward * metres);
        scene.Run(seconds);
        return TestScene::IsShown("Stand5T/Lamp0/Lit");
    };
    EXPECT_FALSE(standBeside(1, 2.5f));
    EXPECT_FALSE(standBeside(4, 4));
    // The same stay that was too short before is enough now: the time beside the lamp adds up, and
    // neither the 4 seconds at a distance of 4 nor the walk there has wiped it out.
    EXPECT_TRUE(standBeside(1, 2.5f));
}

TEST(Road, WhoeverIsToBeReachedByAPortalIsHitFromNowhereBefore) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 7, false);
    VisitStage(scene, 5);
    const MonsterActor* foe = nullptr;
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            for (const Ref<MonsterActor>& one : BattleInstanceManager::instance().GetLiveMonsterList())
                if (one->actorId == "BigScalepan") foe = one.Get();
            // The pointer serves as the condition, so the wait ends as soon as he has appeared.
            return foe;
        },
        5));
    const Vec3 wanted = foe->transform().position();
    // Looks from 23 places across the road, half a metre apart, and a wall must stand between each
    // of them and the foe.
    for (float x = -5.5f; x <= 5.5f; x += 0.5f)
        EXPECT_TRUE(TargetingProcessor::CheckWall(Vec3(x, 0, 2.4f), wanted, 0.1f)) << x;
    EXPECT_TRUE(TargetingProcessor::CheckWall(Vec3(3.3f, 0, 5), wanted, 0.1f)) << "on the bridge";
}

namespace {

/// The lamp post before the Drum Major, whose monsters are gone.
void WalkToTheDrumMajor(TestScene& scene) {
    PlayerData::instance().selectedChapter = 3;
    // Levels and chapter are set before the scene is loaded, so that it is built with them.
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData) one->powerLevel = 8;  // as there
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    constexpr int kBeforeHim = 8;
    VisitStage(scene, kBeforeHim);
    // A copy, since the list of the living may change while they fall.
    const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-monster->actorStatus->GetHP());
}

CharacterData& Walker() {
    // Looked up on each call, so it is the entry of whoever leads at that moment, and changes go
    // into the account.
    return *PlayerData::instance().GetCharacterData(BattleInstanceManager::instance().playerActor->actorId);
}

/// Whether he is asked to send somebody else before he gets through the post.
bool IsAsked(TestScene& scene) {
    bool asked = false;
    EXPECT_TRUE(RoadPlayer(scene).PlayUntil(
        [&] {
            // Noted before the post is looked at, so a question in the last frame counts too. The
            // player answers it with No and goes on, which is why one run can tell both whether he
            // was asked and whether he got through.
            asked |= FullscreenYesNoCanvas::IsShow();
            return GatePillar::IsShown() && GatePillar::instance().processing();
        },
        20));
    return asked;
}

}  // namespace

TEST(Road, WhoTakesTheAdviceBeforeABossGetsTheHeroItShows) {
    TestScene scene("veteran");
    WalkToTheDrumMajor(scene);
    CharacterData& better = *PlayerData::instance().GetCharacterData("Actor0104");
    // Two levels above the one who walks, which makes him worth advising.
    better.powerLevel = Walker().powerLevel + 2;
    ASSERT_TRUE(RoadPlayer(scene).PlayUntil([] { return FullscreenYesNoCanvas::IsShow(); }, 20));
    // Gives the window time to come in before its button is pressed. The same goes for the next
    // page.
    scene.Frames(30);
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas"); }, 3));
    scene.Frames(30);
    scene.Click("SwapCanvas/Content/Go");
    const auto leader = [] { return BattleInstanceManager::instance().playerActor->actorId; };
    EXPECT_TRUE(scene.RunUntil([&] { return leader() == better.actorId; }, 5)) << leader();
}

TEST(Road, NobodyIsAdvisedToSendAWeakerHeroThanHisOwn) {
    TestScene scene("veteran");
    WalkToTheDrumMajor(scene);
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData)
        if (one.get() != &Walker()) one->powerLevel = Walker().powerLevel - 1;
    EXPECT_FALSE(IsAsked(scene));
}

/// "Holm does well there" stood before a road that made him weaker.
TEST(Road, NobodyIsAdvisedToSendWhomTheRoadWeakens) {
    TestScene scene("veteran");
    WalkToTheDrumMajor(scene);
    const std::string better = "Actor0104";
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData)
        if (one.get() != &Walker()) one->powerLevel = Walker().powerLevel + (one->actorId == better ? 2 : -1);
    const auto& lamps = TableDataManager::instance().stageTable.dataArray;
    const auto weakens = [&](const StageTableData& lamp) {
        // This is left set: any_of stops at the first lamp that weakens him, and so the walk in
        // IsAsked goes towards that one.
        StageDataManager::instance().nextStageTableData = &lamp;
        return PenaltyAhead(better) != nullptr;
    };
    // Makes sure there is such a lamp, else the silence below could have another cause.
    ASSERT_TRUE(std::ranges::any_of(lamps, weakens));
    EXPECT_FALSE(IsAsked(scene));
}

/// Jory was sent for his own light, and before the last lamp somebody else was to light it.
TEST(Road, NobodyIsAskedToLeaveTheLightForWhichHeHasCome) {
    for (const bool hasLight : {false, true}) {
        TestScene scene("veteran");
        WalkToTheDrumMajor(scene);
        // Somebody stronger stands ready in both rounds, so only the light can make the
        // difference.
        PlayerData::instance().GetCharacterData("Actor0104")->powerLevel = Walker().powerLevel + 2;
        OpenWater::Remember(OpenWater::LastLamp(), hasLight ? Walker().actorId : "");
        StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
        // If the light is already his, he is asked as before any other boss. If he still has to
        // fetch it, he is left to go himself.
        EXPECT_EQ(IsAsked(scene), hasLight);
    }
}
