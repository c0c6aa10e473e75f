/*
 * Plays test scenes that start from named accounts and checks how the player gets from one road to
 * the next, what he pays on the way and which screens stop him. Several tests first call
 * `WinRoad`, which plays only up to stage 1 and then sets stage, chapter and currencies by hand,
 * and after that click a button on the result page. They then wait for the scene that should
 * follow. Account and currencies are singletons that the walk itself changes, so gold and level
 * are copied before the click and compared afterwards. The others call `WayOn` or `EventManager`
 * directly.
 */
#include "game/run/way_on.h"

#include "data/json.h"
#include "engine/core/scene.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"
#include "game/hero/level_goal.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"
#include "game/test_scene_testing.h"

namespace {

const std::string kGains = "BattleResultCanvas/Panel/Gains/";

/// The page of a road that he has won once more, with gold for levels.
void WinRoad(TestScene& scene) {
    RoadPlayer player(scene);
    // A failed ASSERT returns from this helper only; the calling test carries on with its next
    // line.
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    PlayerData& account = PlayerData::instance();
    // The stages in between are not fought: the stage is set to the last one, so that the page
    // drawn below is that of a finished road.
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    ++account.highestPlayChapter;
    // With the daily box marked as opened and no Pearls, nothing on the Landing stops the walk. A
    // test that wants such a stop sets these values again after this call.
    account.sharedDailyBoxOpened = true;
    CurrencyData::instance().dia = 0;  // nobody new to be had
    DropManager::instance().AddDropGold(1);
    BattleResultCanvas::instance().RefreshChapterInfo("");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kGains + "Exit"); }, 20));
    scene.Run(1.5f);  // a thumb that was still fighting touches nothing
}

// Looked up on each call, so the same expression gives the level before and after a purchase.
const CharacterData& Leader() {
    return *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

}  // namespace

// Four touches led over letters and two cards to a level for which the practice lay on the Scales.
TEST(WayOn, TakesALevelAlongForWhichThePracticeLiesOnTheScales) {
    TestScene scene("veteran");
    const int level = Leader().powerLevel, gold = CurrencyData::instance().gold;
    // `BeforeWalk` finds nothing to buy here while `FindGrowth` does. Without this check the test
    // could pass on a level that needs no help from the Scales.
    ASSERT_EQ(LevelsInReach::BeforeWalk(Leader()).price, 0);
    const WayOn::Growth growth = WayOn::FindGrowth();
    ASSERT_GT(growth.price, 0);
    EXPECT_GT(growth.level, level);
    bool isTaken = false;
    // The level may be compared only once the callback has run; until then the purchase can still
    // be under way.
    WayOn::Grow([&] { isTaken = true; });
    ASSERT_TRUE(scene.RunUntil([&] { return isTaken; }, 5));
    EXPECT_EQ(Leader().powerLevel, growth.level);
    EXPECT_EQ(CurrencyData::instance().gold, gold - growth.price) << "as the button has said";
}

/// There were up to eight stops between two roads.
TEST(WayOn, TheGoldenButtonOfAVictoryLeadsIntoTheNextFightWithTheLevelThatItNames) {
    TestScene scene("loft");
    WinRoad(scene);
    const LevelsInReach levels = LevelsInReach::BeforeWalk(Leader());
    ASSERT_GT(levels.price, 0);
    EXPECT_FALSE(TestScene::IsShown(kGains + "Keep")) << "a third button";
    EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Label"),
              GetString("GameUI_LevelAndGo", levels.last, CharacterData::GetLowNameByActorId(Leader().actorId)));
    EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Plate/Price"), FormatText("{0:N0}", {levels.price}));
    // The sentence is built from the inside out: the level and the tools are joined first, then
    // the attack gained is put beside them.
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Name"),
              GetString("GameUI_GrowthWith",
                        GetString("GameUI_WithBoth", GetString("GameUI_WithLevel", levels.last),
                                  GetString("GameUI_WithTools")),
                        WayOn::FindGrowth().more.TellAttack()))
        << "it pays, and nobody knows for what";
    // Compared with an empty list rather than by size, so that a failure prints the very texts
    // that were cut.
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    // Boss names differ in length, so each one is put into the same sentence, with 88 as a level
    // of two digits.
    for (const MapTableData& arena : TableDataManager::instance().mapTable.dataArray) {
        if (arena.bossName.empty()) continue;
        BattleResultCanvas::instance().levelGoal->wordsText->text =
            GetString("GameUI_BossTookWith", GetString(arena.nameId), 88, GetString("GameUI_WithLevel", 88), 88);
        // The new words get two frames to be laid out before they are measured.
        scene.Frames(2);
        ASSERT_EQ(CutTexts(), std::vector<std::string>()) << "the number was missing for which he pays";
    }
    const int gold = CurrencyData::instance().gold;
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntil(
        [] {
            // `WinRoad` left the stage at the last one, so stage 1 outside the lobby means that a
            // new road has begun. `Exists` is asked before `instance()` because the scene changes
            // while this is polled.
            return !BattleResultCanvas::IsShown() && !CurrentScene::IsInLobby() && StageManager::Exists() &&
                   StageManager::instance().playStage == 1;
        },
        8));
    EXPECT_EQ(Leader().powerLevel, levels.last);
    EXPECT_EQ(CurrencyData::instance().gold, gold - levels.price);
    constexpr const char* kWords = "BattleToastCanvas/Toast/Message";
    // The text is remembered because another toast may rightly be up 2.5 seconds later; only the
    // same words still showing count as a failure.
    const std::string growth = TestScene::TextOf(kWords);
    scene.Run(2.5f);
    EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas") && TestScene::TextOf(kWords) == growth)
        << "it lies over the first foes: " << growth;
}

/// There was one way on, and it took nearly all of his gold.
TEST(WayOn, WhoBuysNoLevelKeepsHisGoldAtHome) {
    TestScene scene("loft");
    WinRoad(scene);
    const int gold = CurrencyData::instance().gold, level = Leader().powerLevel;
    scene.Click(kGains + "Home");
    ASSERT_TRUE(scene.RunUntil([] { return CurrentScene::IsInLobby() && !CurrentScene::IsBuilding(); }, 10));
    // Arriving is not enough: three more seconds would show a walk that sets off by itself or a
    // purchase that comes late.
    scene.Run(3);
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_EQ(CurrencyData::instance().gold, gold);
    EXPECT_EQ(Leader().powerLevel, level);
}

/// That alone took him home, and then up to the post twice.
TEST(WayOn, WhatThePostOfOpenWaterPaysIsTakenOnTheWay) {
    TestScene scene("thinfog");
    const int sea = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    // The account is changed at the backend and the game started again, so that the chapter comes
    // in by the normal loading. The statistic is a number, the user data a string.
    scene.backend->ChangeAccount(
        Json::Object({{"statistics", Json::Object({{"highestPlayChapter", sea}})},
                      {"userData", Json::Object({{"selectedChapter", std::to_string(sea)}})}}));
    scene.KillAndStartAgain();
    ASSERT_TRUE(GatePillar::IsMaxPurify());
    GatePillar::KeepWhoWalks(sea);  // else he is asked whether he is strong enough
    PlayerData& player = PlayerData::instance();
    // The higher of the two levels is taken, so that weakness cannot keep him at home: with 40 and
    // 43 he gets 43.
    player.GetCharacterData(player.mainCharacterId)->powerLevel =
        std::max(TableDataManager::instance().FindChapterTableData(sea)->winningPowerLevel, player.LevelToWin(sea));
    CurrentScene::instance().lobby = false;  // as after a walk
    // Takes the place of the result page's own leaving. The step has to be handed over before the
    // load, since the next scene begins with it.
    WayOn::Begin(true, [](Action firstStep) {
        NextScene::instance().firstStep = std::move(firstStep);
        Scene::Load();
    });
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 10));
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 20));
    scene.Run(1);
    EXPECT_TRUE(CurrentScene::IsInLobby()) << "he reads what he got";
    // No click is sent from here on, so he can leave only if the result closes by itself.
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 5)) << "sums need no touch";
}

/// Past the letters he fell to the next boss, for want of some levels. For want of one he went home.
TEST(WayOn, WhoIsTooWeakForTheNextRoadIsLedToTheGiftsThatHelpHim) {
    for (const bool isStrong : {false, true}) {
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        // An unopened box and a full count of seals make sure that there are gifts at home;
        // otherwise there would be nothing to lead him to.
        player.sharedDailyBoxOpened = false;
        player.originOpenCount = 1;
        player.sealCount = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
        ASSERT_TRUE(WayOn::HasGiftsAtHome());
        // Without gold he cannot buy the missing levels, so the gap set below stays as it is.
        CurrencyData::instance().gold = 0;
        player.highestPlayChapter = player.selectedChapter = 9;
        // The limit lies between three and four missing levels. If the road asks for 30, he passes
        // with 27 and is held back with 26.
        player.GetCharacterData(player.mainCharacterId)->powerLevel =
            TableDataManager::instance().FindChapterTableData(9)->winningPowerLevel - (isStrong ? 3 : 4);
        CurrentScene::instance().lobby = false;
        EXPECT_EQ(WayOn::IsOpen(), isStrong);
    }
}

/// His first tools cost him twenty seconds and three stops before the next fight.
TEST(WayOn, TheLoftOpensBeforeWhoeverPassesBy) {
    TestScene scene("loft");
    WinRoad(scene);
    // Raised after the win, so that it is still waiting when the button is clicked.
    EventManager::instance().OnEventPlayHighestStage(2, 9, 10);
    ASSERT_TRUE(EventManager::instance().OpensInPassing());
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 8));
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 5)) << "he reads it as he goes";
}

/// "Net Wharf" was announced when Bell Shallows lay ahead, and what had opened waited behind it.
TEST(WayOn, WhoHasPassedTheLandingHearsThereOfHisNewestChapterAlone) {
    TestScene scene("loft");
    EventManager& events = EventManager::instance();
    // Two chapters are cleared before the Landing is seen. If both announcements were queued,
    // finishing one event would leave the other on standby.
    events.OnEventClearHighestChapter(10, "");
    events.OnEventClearHighestChapter(11, "");
    events.OnCompleteLobbyEvent();
    EXPECT_FALSE(events.IsStandbyClientEvent(EventManager::NewChapter));
}

/// The house bore a mark for a whole evening: a chest stayed shut, letters unread, and Pearls bought nobody.
TEST(WayOn, WhatWaitsOnTheLandingIsMetOnTheWayToTheNextRoad) {
    struct Case {
        const char* what;
        // One of the two is zero in each case, so that only a single thing waits on the Landing.
        int seals, pearls;
        const char* screen;
        const char* answer;
    };
    for (const Case& one :
         {Case{"a full chest", 6, 0, "RandomBoxScreenCanvas", "CharacterBoxResultCanvas/Panel/Buttons/Level"},
          Case{"Pearls for somebody new", 0, 130, "CharacterBoxConfirmCanvas", "CharacterBoxConfirmCanvas/Panel/No"}}) {
        SCOPED_TRACE(one.what);
        TestScene scene("loft");
        WinRoad(scene);
        PlayerData& player = PlayerData::instance();
        // The box counts as unopened only in the case with seals; in the other it must not get in
        // before the Pearls.
        player.sharedDailyBoxOpened = one.seals == 0;
        player.sealCount = one.seals;
        CurrencyData::instance().dia = one.pearls;
        // The backend is given the same sums as the local account, so that the two agree when the
        // Landing is built.
        scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"DI", one.pearls}})},
                                                   {"userData", Json::Object({{"seal", std::to_string(one.seals)}})}}));
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil([&] { return CurrentScene::IsInLobby() && TestScene::IsShown(one.screen); }, 10));
        // The answer may lie on a later canvas than the screen that opened, as with the chest, so
        // it is looked for once a second. The loop ends when he has left the lobby or after 20
        // rounds.
        for (int second = 0; second < 20 && CurrentScene::IsInLobby(); ++second) {
            if (TestScene::IsShown(one.answer)) scene.Click(one.answer);
            scene.Run(1);
        }
        EXPECT_FALSE(CurrentScene::IsInLobby()) << "then he goes on";
    }
}
