/*
 * Follows a hero out of the box through the reveal, the entrance, the list of the rest, the trial
 * and the choice of a leader. Some tests hand made-up drops straight to the canvases; others book
 * a real request through BuyHeroBoxWith and start the game again, so that the lobby has to
 * introduce the hero. Game state is reached through singletons, so drops are planted before the
 * step that reads them. Waits have a limit, and in some cases running into that limit is the
 * expected result.
 */
#include "data/drops.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/player_view_testing.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/shop/shop_testing.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

// Plants the newcomer in the lobby draws before the request sends them, so the test decides who
// comes out. No reveal is played. The result tells only whether an answer came within the limit of
// 3; the flag in the answer is not looked at.
bool BuyHeroBoxWith(TestScene& scene, const std::string& newcomer) {
    DropManager::instance().AddOrigin(newcomer);
    bool booked = false;
    PlayFabApiManager::instance().RequestCharacterBox(DropManager::instance().lobbyDraws.info,
                                                      CashShopCanvas::CharacterBox().requiredDiamond,
                                                      [&](bool) { booked = true; });
    return scene.RunUntil([&] { return booked; }, 3);
}

}  // namespace

/// He is welcome, and whoever leads goes on.
TEST(HeroBox, WhoeverComesOutOfItAsksForNothing) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039";
    PlayerData& player = PlayerData::instance();
    // Taken before the purchase, to show at the end that Done leaves the leader as he was.
    const std::string leader = player.mainCharacterId;
    ASSERT_FALSE(player.ContainsActor(newcomer));
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    // Stands in for the end of the box screen. The empty second list means no Mastery points came
    // along, and EndWithHero is what follows the entrance.
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({newcomer}, {}, &CharacterBoxConfirmCanvas::EndWithHero);
    const SceneObject* buttons = nullptr;
    // The buttons can exist while they or a parent are still inactive, so finding them is not
    // enough.
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            buttons = TestScene::Find("CharacterBoxShowCanvas/Panel/Buttons");
            return buttons && buttons->activeInHierarchy();
        },
        5));
    EXPECT_EQ(scene.TextOf("CharacterBoxShowCanvas/Panel/Buttons/Rise/Label"),
              GetString("GameUI_TryHero", CharacterData::GetLowNameByActorId(newcomer)))
        << "which costs nothing";
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    scene.Run(1);
    EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
    EXPECT_EQ(player.mainCharacterId, leader);
}

/// The purse had 13,000 more, and nobody had seen a sum; then it was a grey line after him.
TEST(HeroBox, WhatLiesInTheChestBesideAHeroIsCountedBeforeHeStepsOut) {
    TestScene scene("fog");
    const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kQuestGold);
    // Cleared after the reward is made, so the lobby info holds just the gold, the pearls and the
    // hero added next.
    DropManager::instance().ClearLobbyDropInfo();
    DropManager::instance().AddLobbyGold(1200);
    DropManager::instance().AddLobbyDia(80);
    DropManager::instance().AddOrigin("Actor1039");
    bool hasComeOut = false;
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, reward, [&] { hasComeOut = true; });
    const std::string money = "RandomBoxScreenCanvas/Money/";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(money + "Gold"); }, 10));
    // The line can be visible before its value is complete, so the full sum has a wait of its own.
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::TextOf(money + "Gold/Value") == "+1,200"; }, 2));
    EXPECT_EQ(TestScene::TextOf(money + "Pearls/Value"), "+80");
    // The hero must still be waiting 0.5 after the sum is complete, and must then appear within 3
    // more. This bounds the pause for reading on both sides.
    scene.Run(0.5f);
    EXPECT_FALSE(hasComeOut) << "nobody has read it";
    EXPECT_TRUE(scene.RunUntil([&] { return hasComeOut; }, 3));
}

// After his entrance a second page said it again as a line.
TEST(HeroBox, WhoeverCameAloneIsNotShownTwice) {
    TestScene scene("fog");
    // With 0 the reward is the hero alone; with 5 it also holds practice for another hero, which
    // gives the second page something to tell.
    for (const int practice : {0, 5}) {
        SCOPED_TRACE(practice);
        LobbyDropInfo reward;
        reward.listGrantCharacterRequest = {"Actor1039"};
        if (practice > 0) reward.listCharacterPpRequest = {{.pp = 20, .add = practice, .actorId = "Actor0201"}};
        CharacterBoxConfirmCanvas::ShowRest(reward);
        // For the hero alone the wait has to run out: RunUntil returns false after 2, which equals
        // practice > 0. With practice the page has to appear in that time.
        EXPECT_EQ(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxResultCanvas"); }, 2), practice > 0);
    }
}

// A step that changes nothing yet had an entrance, then a second page said it again.
TEST(HeroBox, OnlyTheLastStepToAMasteryHasAnEntrance) {
    TestScene scene("veteran");  // whose next Mastery has the longest words
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // The first point past the current step and the point that completes the next one. If the
    // thresholds were 10 and 20, these would be 11 and 20.
    const int first = CharacterData::GetTranscendPoint(hero->transcendLevel) + 1;
    const int last = CharacterData::GetTranscendPoint(hero->transcendLevel + 1);
    // With only one point between two steps, there would be no unfinished step to compare with the
    // last.
    ASSERT_LT(first, last);
    CurrencyData::instance().gold = 0;  // or the list offers a level, and waits
    for (const int points : {first, last}) {
        SCOPED_TRACE(points);
        // The hero's own total is set to match the reward, so the canvases find one consistent
        // state.
        hero->transcendPoint = points;
        LobbyDropInfo reward;
        reward.listCharacterTrpRequest = {{.trp = points, .actorId = hero->actorId}};
        // ShowRest is passed as the continuation, so after an entrance it still gets its chance to
        // open the list, and the end of the loop proves that it does not.
        CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({}, reward.listCharacterTrpRequest,
                                                             [=] { CharacterBoxConfirmCanvas::ShowRest(reward); });
        const std::string entrance = "CharacterBoxShowCanvas/Panel/Buttons/Done";
        const auto isList = [] { return TestScene::IsShown("CharacterBoxResultCanvas"); };
        // Either page ends the wait. The next check then tells which one it was: the list for
        // first, the entrance for last.
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(entrance) || isList(); }, 5));
        EXPECT_EQ(isList(), points < last);
        scene.Run(1);
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        // Only the entrance needs a click. The list is left alone and has to be gone by itself
        // after the 4 that follow.
        if (!isList()) scene.Click(entrance);
        scene.Run(4);
        EXPECT_FALSE(isList());
        EXPECT_FALSE(TestScene::IsShown("CharacterBoxShowCanvas"));
    }
}

// The purchase is booked but never revealed, as if the game had ended in between. The first start
// afterwards must introduce the hero, and once Done is clicked the second start must not.
TEST(HeroBox, WhoeverCameOutOfItUnseenIsIntroducedTheNextTime) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039";
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    for (const bool isFirst : {true, false}) {
        scene.KillAndStartAgain();
        SceneNews::lobbyTouched();
        const std::string done = "CharacterBoxShowCanvas/Panel/Buttons/Done";
        // In the second round the page must stay away for the whole 8, so false is the expected
        // answer there.
        ASSERT_EQ(scene.RunUntil([&] { return scene.IsShown(done); }, 8), isFirst);
        // Without the page there is nothing to read or click.
        if (!isFirst) break;
        EXPECT_EQ(scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title"), CharacterData::GetNameByActorId(newcomer));
        scene.Click(done);
        scene.Run(1);
        EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
    }
}

/// Who joined on a road was tried out there, who had cost 120 Pearls was not.
TEST(HeroBox, WhoeverCameOutOfItCanBeTriedOutAtOnce) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039", page = "CharacterBoxShowCanvas/Panel/Buttons/";
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    // The hero is met in the lobby after a new start, so the trial must work without the screens
    // of the purchase.
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(page + "Rise"); }, 8));
    EXPECT_EQ(scene.TextOf(page + "Done/Label"), GetString("SystemUI_Later"));
    scene.Run(1);
    scene.Click(page + "Rise");
    // experienceActor is set once the trial has its hero, so it serves as the sign that the battle
    // side is ready.
    ASSERT_TRUE(scene.RunUntil([] { return bool(BattleInstanceManager::instance().experienceActor); }, 6));
    EXPECT_EQ(BattleInstanceManager::instance().experienceActor->actorId, newcomer);
    EXPECT_FALSE(CurrentScene::IsInLobby()) << "three dummies on bare planks were no fight";
    // Monsters may arrive a little after the hero, so they get a short wait instead of an
    // immediate check.
    EXPECT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 2));
    scene.Run(1);
    scene.Click("HeroTrialCanvas/Enough");
    // Leaving the trial must bring up the choice whether the newcomer leads; taking it starts the
    // walk checked below.
    const std::string lead = "RecruitCanvas/Panel/Choice/Lead";
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(lead); }, 10)) << "he was forgotten at home";
    scene.Run(1.5f);
    scene.Click(lead);
    // Exists() comes first so that instance() is not asked too early. Stage 1 must also be fully
    // built before playerActor is read.
    ASSERT_TRUE(scene.RunUntil(
        [] { return StageManager::Exists() && StageManager::instance().playStage == 1 && !CurrentScene::IsBuilding(); },
        15));
    EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorId, newcomer) << "he walks at once";
}

/// In the dark before her buttons came it asked whether the game should end.
TEST(HeroBox, TheBackKeyLeavesWhoeverCameOutOfItFromTheFirstMomentOn) {
    TestScene scene("fog");
    ASSERT_TRUE(BuyHeroBoxWith(scene, "Actor1039"));
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    // Waits for the page alone, not for its buttons, because the moment before they appear is the
    // one under test.
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("CharacterBoxShowCanvas"); }, 8));
    scene.Frames(2);
    // If the buttons were already there, the key would be pressed too late to prove anything, so
    // the test stops here.
    ASSERT_FALSE(scene.IsShown("CharacterBoxShowCanvas/Panel/Buttons"));
    scene.Press(eKey::Escape);
    scene.Run(0.5f);
    // The key must close the hero's page and must not reach the question about ending the game.
    EXPECT_FALSE(scene.IsShown("FullscreenYesNoCanvas"));
    EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
}
