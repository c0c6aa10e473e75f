/*
 * Plays the choice of perks through in a running scene and checks what the player would see: the
 * queue of offers, the title, the touches that count, the price of another offer and the gate that
 * waits. A test usually wins choices with Win, lets scene time pass and then chooses, through
 * Choose, OnSelectLevelPack, a click or a raw touch. Many of the waiting times lie just before or
 * after a delay of the canvas, so whoever changes such a delay has to move these numbers too. The
 * tests of BossMoment set up their own scene, because they need a certain stage or chapter.
 */
#include "game/battle/perks/level_up_indicator_canvas.h"

#include <algorithm>
#include <map>

#include "data/json.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_testing.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

// "Fills the ultimate" shone through the cards as if one of them did.
TEST_F(LevelUpTest, NoWordOfTheSceneShinesThroughTheCards) {
    const Vec2 picture(Screen::size());
    const Ref<SceneObject> word = Instantiate(LoadNow("parts/Sign"));
    // Puts the sign back on the line of sight at each call, 12 units before the camera, at 30% of
    // the picture's width and 20% of its height. The camera moves when the cards come, so a place
    // set once would soon lie elsewhere. The frame afterwards lets the plates follow before they
    // are gathered.
    const auto isSeen = [&] {  // wherever the camera is now
        const Ray sight = Camera::main()->ScreenPointToRay(picture * Vec2(0.3f, 0.2f));
        word->transform.SetPosition(sight.origin + 12.f * sight.direction);
        scene.Frames(1);
        const std::vector<Plate> plates = FindPlates();
        return std::ranges::any_of(plates, [&](const Plate& one) {
            return &one.canvas->object() == word.Get() && one.max.y > 0 && one.min.y < picture.y;
        });
    };
    scene.Frames(2);
    // Without this the later check that the sign is hidden would also pass if it had never been in
    // the picture.
    ASSERT_TRUE(isSeen());
    Win(1);
    scene.Run(3);
    EXPECT_FALSE(isSeen());
    Choose();
    scene.Run(1);
    EXPECT_TRUE(isSeen());
}

// The gate must stay away until three choices are made, whichever sort they are.
TEST_F(LevelUpTest, TheStageWaitsForEveryChoice) {
    Hero().playerAI->SetEnabled(false);  // no foe falls meanwhile
    const int before = Perks();
    Hero().EnableAI(false);  // else the fight may end meanwhile
    Win(2);
    // Of the other sort, a level pack. It shares the numbering because TitleOf gives it the usual
    // title where no boss was.
    Win(0, 1);
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(3);
    for (int choice = 1; choice <= 3; ++choice) {
        EXPECT_TRUE(LevelUpIndicatorCanvas::IsShow());
        EXPECT_FALSE(GatePillar::IsShown());
        scene.Run(1);
        // ShowTitle adds the number of this choice to what is still in the queue, so the total
        // stays the same while the queue empties: 1 + 2, 2 + 1, 3 + 0.
        EXPECT_EQ(TestScene::TextOf("LevelUpIndicatorCanvas/Content/Title"),
                  GetString("GameUI_SelectLevelPackOf", choice, 3))
            << "no boss was there";
        Choose();
    }
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
    EXPECT_EQ(Perks(), before + 3);
}

// A wave that comes with the ultimate was seen a fight or two later.
TEST_F(LevelUpTest, WhatWaitsForTheUltimateBringsOne) {
    // One choice for each of the two packs that are taken by name below.
    Win(2);
    Hero().actorStatus->SetSpRatio(0.2f);
    LevelUpIndicatorCanvas::OnSelectLevelPack("BowWave");
    // The counterpart: this one leaves the ultimate as it was, so the filling below belongs to the
    // pack and not to choosing as such.
    EXPECT_FLOAT_EQ(Hero().actorStatus->GetSPRatio(), 0.2f);
    LevelUpIndicatorCanvas::OnSelectLevelPack("RollingWave");
    EXPECT_FLOAT_EQ(Hero().actorStatus->GetSPRatio(), 1);
}

// He stood before starfish for ten seconds, and nothing that he had chosen came.
TEST_F(LevelUpTest, WhatWaitsForSomethingShowsItselfWithTheNextHit) {
    // Raises the event of a strike directly on the hero, so that the test needs no foe within
    // reach and decides itself when the hit comes.
    const auto strike = [] {
        CallAffectorValueAffector::OnEvent(*Hero().affectorProcessor, CallAffectorValueAffector::OnStrike);
    };
    const std::map<std::string, std::string> skills = {{"CastNet", "FallingNet"},
                                                       {"WishingStar", "FallingStar"},
                                                       {"Whirlpool", "TurningPool"},
                                                       {"ShortFuse", "FuseBursts"}};
    // The map goes by the order of its keys, not by the order above, and what was chosen in an
    // earlier pass stays with the hero. Each pass therefore looks only for the thing of its own
    // skill.
    for (const auto& [skill, thing] : skills) {
        SCOPED_TRACE(skill);
        const auto isThere = [&name = thing] { return TestScene::IsShown(name); };
        Win(1);
        LevelUpIndicatorCanvas::OnSelectLevelPack(skill);
        // Nothing may come from the choice alone; it takes the strike.
        EXPECT_FALSE(scene.RunUntil(isThere, 0.3f));
        strike();
        EXPECT_TRUE(scene.RunUntil(isThere, 0.3f));
        // The first one has to be gone, or the last check would find it and take it for a second
        // one.
        EXPECT_TRUE(scene.RunUntil([&] { return !isThere(); }, 10));
        strike();
        EXPECT_FALSE(scene.RunUntil(isThere, 0.3f)) << "once by itself";
    }
}

// Lights that circle the hero were seen in the next room, and he had taken them for broken.
TEST_F(LevelUpTest, WhatCirclesHimIsThereAtOnce) {
    Win(1);
    EXPECT_FALSE(TestScene::IsShown("CirclingLights"));
    LevelUpIndicatorCanvas::OnSelectLevelPack("PilotLights");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CirclingLights"); }, 1));
}

// "It stops the walk after nearly every fight, often twice in a row."
TEST_F(LevelUpTest, ARoomWithoutEndBringsOneChoiceAndTheNextOneAnother) {
    StageManager& stage = StageManager::instance();
    const int level = stage.playerLevel();
    // One call brings one level at most, however much it adds. The rest is not lost: a single
    // point more is enough for the next level.
    stage.AddExp(1000);
    EXPECT_EQ(stage.playerLevel(), level + 1);
    stage.AddExp(1);
    EXPECT_EQ(stage.playerLevel(), level + 2);
}

TEST_F(LevelUpTest, WhereABossLeavesASkillTheNextFightBringsTheOther) {
    StageManager& stage = StageManager::instance();
    const int level = stage.playerLevel();
    // With the second argument the level is held back but the experience is kept, so the single
    // point below brings it.
    stage.AddExp(1000, true);
    EXPECT_EQ(stage.playerLevel(), level);
    stage.AddExp(1);
    EXPECT_EQ(stage.playerLevel(), level + 1);
}

// StepsOf clamps what is left of a pack between 1 and kSteps. Of a pack that he doesn't have yet,
// one with a max of 1 gives clamp(1, 1, 2) = 1 and one with a max of 5 gives clamp(5, 1, 2) = 2,
// which is min(max, 2). From chapter 6 on a mere figure gives one step more, so this expectation
// holds for earlier chapters.
TEST_F(LevelUpTest, EachChoiceIsWorthTwoSteps) {
    Win(1, 1);
    for (int choice = 0; choice < 2; ++choice) {
        // Asked anew in each pass, as the second offer has other cards than the first.
        const LevelPackTableData& taken = *Offered().front();
        LevelUpIndicatorCanvas::OnSelectLevelPack(taken.levelPackId);
        EXPECT_EQ(Hero().skillProcessor->GetLevelPackStackCount(taken.levelPackId), std::min(taken.max, 2));
    }
}

// Under the thumb, and the hero above them.
TEST_F(LevelUpTest, TheCardsHideNobody) {
    Win(1);
    scene.Run(2);
    const float title = Hand::PixelOf(*Hand::Find("LevelUpIndicatorCanvas/Content/Title")).y;
    // Pixels count upwards here, so the greater y is the higher place.
    EXPECT_GT(Camera::main()->WorldToScreenPoint(Hero().transform().position()).y, title);
}

// They come up where it has just been walking, and strikes the ultimate.
TEST_F(LevelUpTest, ABusyThumbChoosesNothing) {
    const int before = Perks();
    Win(2);
    const char* card = "LevelUpIndicatorCanvas/Content/Cards/Second";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(card); }, 5));
    const Vec2 pixel = Hand::PixelOf(*Hand::Find(card));
    // The way is how far the finger has moved between touching and letting go; zero is a plain
    // tap.
    const auto touch = [&](const Vec2& way) {
        Input::Feed({0, Touch::ePhase::Down, pixel});
        scene.Frames(2);
        Input::Feed({0, Touch::ePhase::Up, pixel + way});
        scene.Frames(2);
    };
    // StartAppearing makes the cards deaf for 0.8 seconds. A tap after 0.5 is too early; one
    // second later the time is over, and only the movement of 60 pixels keeps the next touch from
    // counting.
    scene.Run(0.5f);
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before) << "unread";
    scene.Run(1);
    touch({0, 60});
    EXPECT_EQ(Perks(), before) << "a step";
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 1);
    // ShowNext has set a shorter wait of 0.3 seconds for the second offer. A few frames after the
    // first choice it still runs, and after the half second below it is over.
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 1) << "twice on the same card";
    scene.Run(0.5f);
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 2) << "he knows that another one comes";
}

// The pick-up may lie beside the player while the last monster still stands.
TEST_F(LevelUpTest, WhatWasChosenBeforeTheEndCounts) {
    Win(0, 1);
    // Chosen before any target is set. The choice has to be remembered, so that a target of 1
    // finds it already met and the gate comes without another one.
    Choose();
    scene.Run(1);
    EXPECT_FALSE(GatePillar::IsShown());
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(1);
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
}

// The target of the broken run must not outlive it. If the 2 were still in force after the
// restart, the one choice made below would be too few and the gate would stay away.
TEST_F(LevelUpTest, ARunCutShortLeavesTheNextStageNothingToWaitFor) {
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(2);  // both still lie on the ground
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    Win(1);
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(1);
    Choose();
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
}

// It lay over half of him while the camera was still on its way.
TEST_F(LevelUpTest, WhatAHeroGetsByHimselfIsWrittenBelowHim) {
    // This opens nothing by itself; the plate comes with the next choice, hence the Win after it.
    LevelUpIndicatorCanvas::ShowExclusive(true, "SkippingSparks");
    Win(1);
    bool isWritten = false;
    // Looks on for three seconds in steps of a tenth, since the camera is moving and a single look
    // at the end would miss an overlap on the way. While the plate is hidden or smaller than half
    // its size it doesn't count.
    for (int i = 0; i < 30; ++i) {
        scene.Run(0.1f);
        const SceneObject& plate = *LevelUpIndicatorCanvas::instance().ownPackObject;
        if (!plate.activeInHierarchy() || plate.transform.localScale().x < 0.5f) continue;
        isWritten = true;
        const float top = plate.transform.TransformPoint({0, plate.Need<Rect>().area().max.y, 0}).y;
        ASSERT_GE(FigureOnScreen(Hero()).feet.y, top) << i;
    }
    // If each look had been skipped, the loop would have proved nothing.
    EXPECT_TRUE(isWritten);
}

// It was there for some choices and missing for others, and nobody knew why.
TEST_F(LevelUpTest, WhoHasNotEarnedOtherSkillsIsToldHow) {
    // Below the chapter where crowns get their name, RefreshClearPoint hides the price but leaves
    // the button.
    PlayerData::instance().highestPlayChapter = 3;  // crowns have no name yet
    BattleManager& battle = BattleManager::instance();
    // Adding the difference sets the balance to a wanted number, here zero, less than the first
    // price of 2.
    battle.AddClearPoint(-battle.GetClearPoint());
    Win(1);
    scene.Run(2);
    const std::string offer = ClientSaveData::instance().randomLevelPackData();
    ASSERT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Refresh"));
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Refresh/Cost/Price"));
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("ToastCanvas/Toast/Message"), GetString("GameUI_NoOtherSkills"));
    // OnClickRefreshButton returns before it draws when he can't pay, so the saved offer is still
    // the same text.
    EXPECT_EQ(ClientSaveData::instance().randomLevelPackData(), offer);
}

// The price is 2 times the number of the refresh, up to the fifth: 2, 4, 6. From 7 crowns the
// first leaves 5 and the second 1, which is less than 6, so the third click takes nothing and the
// button lies flat.
TEST_F(LevelUpTest, AnotherOfferCostsMoreEachTime) {
    PlayerData::instance().highestPlayChapter = 9;  // crowns have a name
    BattleManager& battle = BattleManager::instance();
    battle.AddClearPoint(7 - battle.GetClearPoint());
    Win(1);
    scene.Run(2);
    const auto price = [] { return TestScene::TextOf("LevelUpIndicatorCanvas/Content/Refresh/Cost/Price"); };
    EXPECT_EQ(price(), "2");
    const std::string offer = ClientSaveData::instance().randomLevelPackData();
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(price(), "4");
    // Cards that were just offered weigh heavily against themselves in FlawsOf: none of his
    // choices lies between, which makes 2 * 12 for being tired and 64 for having been seen on this
    // walk. Others are therefore preferred.
    EXPECT_NE(ClientSaveData::instance().randomLevelPackData(), offer);
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(battle.GetClearPoint(), 1);
    const SceneObject& button = *TestScene::Find("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_TRUE(button.Need<ButtonFace>().flat) << "he can't pay";
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(battle.GetClearPoint(), 1);
    const SceneObject& words = *TestScene::Find("ToastCanvas/Toast");
    const SceneObject& cards = *TestScene::Find("LevelUpIndicatorCanvas/Content/Cards");
    EXPECT_GT(words.transform.position().y, cards.transform.TransformPoint({0, cards.Need<Rect>().area().max.y, 0}).y)
        << "he reads them while he chooses";
    EXPECT_LT(TestScene::Find("SkillSlotCanvas/Slot/SkillSlotIcon")->Need<CanvasGroup>().alpha, 0.1f)
        << "in some windows a piece of it looked out beside the cards";
}

// The first price is 2 and nobody refreshes here, so it stays 2. With 1 crown there is no word,
// with 2 it is told, and with 3 the record CrownsTold keeps it silent.
TEST_F(LevelUpTest, WhatCrownsAreForIsToldOnceWhenTheyAreEnough) {
    constexpr const char* kNote = "LevelUpIndicatorCanvas/Content/Bonus";
    ChangeActorStatusAffector::Add(Hero(), eActorStatus::AttackAddRate, -1);  // a won fight would bring more crowns
    PlayerData::instance().highestPlayChapter = 9;
    BattleManager& battle = BattleManager::instance();
    battle.AddClearPoint(1 - battle.GetClearPoint());
    for (const bool isTold : {false, true, false}) {
        Win(1);
        scene.Run(2);
        // The words are compared too, because the same note also serves the first choice of the
        // tutorial and the bonus for another try.
        const bool isShown = TestScene::IsShown(kNote) &&
                             TestScene::TextOf(std::string(kNote) + "/Words") == GetString("GameUI_CrownsSwap");
        EXPECT_EQ(isShown, isTold) << battle.GetClearPoint();
        Choose();
        scene.Run(1);
        battle.AddClearPoint(1);
    }
}

// "Until hit, you do 120% more damage" lay beside "You do 120% more damage".
TEST_F(LevelUpTest, WhatHoldsOnlyAtTimesGivesHalfAsMuchAgain) {
    const struct {
        const char *always, *atTimes;
    } pairs[] = {{"AtkBest", "CleanShirt"},
                 {"AtkBest", "SkippingStone"},
                 {"AtkBest", "CloseQuarters"},
                 {"AtkSpeedBest", "GoodRun"},
                 {"Diagonal", "DigIn"}};
    // Takes the first parameter at the level that one choice of a new pack reaches. Each id must
    // have a row for that level, and its parameter must begin with a number, or this fails before
    // anything is compared.
    const auto numberOf = [](const char* id) {
        return std::stof(TableDataManager::instance()
                             .FindLevelPackLevelTableData(id, LevelUpIndicatorCanvas::kSteps)
                             ->parameter.front());
    };
    // A little less than 1.5, to leave room for rounding: beside 0.4 for the constant one, 0.6
    // passes and 0.5 does not.
    for (const auto& [always, atTimes] : pairs) EXPECT_GE(numberOf(atTimes), 1.49f * numberOf(always)) << atTimes;
}

TEST_F(LevelUpTest, AllCardsComeAtOnceAndNothingAfterTheChoice) {
    constexpr const char* kCrowns = "LevelUpIndicatorCanvas/Content/Points";
    PlayerData::instance().highestPlayChapter = 9;  // crowns have a name
    const auto isCardShown = [](const char* name) {
        return TestScene::IsShown(std::string("LevelUpIndicatorCanvas/Content/Cards/") + name);
    };
    Win(1);
    ASSERT_TRUE(scene.RunUntil([&] { return isCardShown("First"); }, 2));
    EXPECT_TRUE(isCardShown("Second") && isCardShown("Third"));
    // Still within the half second that ClearPointAppearProcess waits before it shows the crowns.
    scene.Run(0.35f);
    EXPECT_FALSE(TestScene::IsShown(kCrowns));
    scene.Click("LevelUpIndicatorCanvas/Content/Cards/First");
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    // 0.35 and 0.18 seconds make 0.53, just past that half second. If the waiting routine were not
    // stopped by the choice, the crowns would come up in the middle of the fade.
    scene.Run(0.18f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title")) << "it fades";
    EXPECT_FALSE(TestScene::IsShown(kCrowns));
}

// IsShow is already false during the fade though the canvas is still there. What is won at that
// moment has to open it again, or the choice would be lost with the fading cards.
TEST_F(LevelUpTest, AChoiceDuringTheFadeCanBeMade) {
    Win(1);
    Choose();
    scene.Run(0.1f);
    const int before = Perks();
    Win(1);
    Choose();
    EXPECT_EQ(Perks(), before + 1);
}

TEST_F(LevelUpTest, WhatAHeroGetsByHimselfAsksForNothing) {
    constexpr const char* kOwn = "LevelUpIndicatorCanvas/Content/Own";
    LevelUpIndicatorCanvas::ShowExclusive(true, "SkippingSparks");
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    Win(1);
    scene.Run(1.5f);
    // Only the end is compared, as other words may stand before the description.
    EXPECT_TRUE(TestScene::TextOf(std::string(kOwn) + "/Words").ends_with(GetString("PerkDesc_SkippingSparks")));
    Choose();
    scene.Run(1);
    Win(1);
    scene.Run(1.5f);
    EXPECT_TRUE(LevelUpIndicatorCanvas::IsShow());
    // It is told with one choice and not again with the next.
    EXPECT_FALSE(TestScene::IsShown(kOwn));
}

TEST_F(LevelUpTest, WhoHasFallenChoosesNothingMore) {
    Win(1);
    scene.Run(2);
    Hero().actorStatus->AddHP(-Hero().actorStatus->GetHP());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("BattleResultCanvas"); }, 20));
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    // IsShow is also false while the canvas fades, so this asks in addition whether it is really
    // gone from the picture.
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas"));
}

// Whoever was fought for so long is seen to fall.
TEST(BossMoment, TheChoiceWaitsUntilTheBossHasFallen) {
    TestScene scene("loft");  // the last boss of a road leaves nothing to choose, one on the way does
    RoadPlayer player(scene);
    EnterRun(scene);
    VisitStage(scene, 10);
    ASSERT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 20));
    const Ref<MonsterActor> boss = BattleInstanceManager::instance().GetLiveMonsterList().front();
    ASSERT_TRUE(boss->bossMonster);
    // Leaves him one point of health, so that he falls to an ordinary hit and everything that
    // hangs on his fall takes its usual course.
    boss->actorStatus->AddHP(1 - boss->actorStatus->GetHP());
    // The reference may be empty by then, if the boss is removed soon after his fall; that counts
    // as fallen.
    ASSERT_TRUE(player.PlayUntil([&] { return !boss || boss->actorStatus->IsDie(); }, 60));
    // The title may come no sooner than 2.8 seconds after the fall and no later than 4.3.
    scene.Run(2.8f);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
    scene.Run(1.5f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
}

// "2 Epic tools" were promised, and the skills lay over them as soon as they had landed.
TEST(BossMoment, OnOpenWaterHisPrizeIsReadFirst) {
    constexpr int kOpenWater = 18, kBossLamp = 6;
    TestScene scene("loft");
    EnterRun(scene);
    OpenChapter(scene, kOpenWater, true);
    // The stages are visited one after the other up to that of the boss.
    for (int lamp = 1; lamp <= kBossLamp; ++lamp) VisitStage(scene, lamp);
    ASSERT_TRUE(StageManager::instance().bossStage());
    LevelUpIndicatorCanvas::Show(true, 1, 0, 0);  // as his fall does
    // On open water the wait is longer: nothing yet 3.8 seconds after Show, and the title by 4.3.
    scene.Run(3.8f);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
    scene.Run(0.5f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
}
