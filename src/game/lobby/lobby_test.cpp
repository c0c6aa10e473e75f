/*
 * Runs lobby flows from start to finish in a TestScene that begins in a named state such as loft,
 * veteran or fog. Clicks, opened canvases and direct calls set things going, and RunUntil then
 * polls a condition up to a time limit, since screens, requests and rebuilds need several frames.
 * Results are read from singletons such as PlayerData and QuestData, or from the text on screen.
 * In each test the scene is made before a singleton is used.
 */
#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/run/long_play_testing.h"
#include "game/run/visit_testing.h"

TEST(Lobby, AnotherChapterIsChosenAndTheLobbyMovesThere) {
    TestScene scene("loft");
    OpenFromMenu(scene, "Chapters", "ChapterCanvas");
    const auto chapter = [](int index) {
        return TestScene::Find("ChapterCanvas/Content/List/Content")->children()[std::size_t(index)];
    };
    ASSERT_NE(chapter(4), nullptr);
    Hand::Tap(Hand::PixelOf(*chapter(2)));  // the template, chapter 0, chapter 1
    scene.Frames(2);
    scene.Click("ChapterCanvas/Content/Go");
    // The choice reaches PlayerData first and the stage follows with the rebuild, so playChapter
    // is compared only after RunUntilBuilt.
    ASSERT_TRUE(scene.RunUntil([] { return PlayerData::instance().selectedChapter == 1; }, 5));
    scene.RunUntilBuilt();
    EXPECT_EQ(StageManager::instance().playChapter, 1);
}

TEST(Lobby, AnotherCharacterTakesOver) {
    TestScene scene("loft");
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas"); }, 2));
    // A copy of the id, because the actor it is read from is replaced during the test.
    const std::string before = BattleInstanceManager::instance().playerActor->actorId;
    scene.Click("SwapCanvas/Content/Go");
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            // The Ref is looked up anew at each poll and tested before use, as it may be empty
            // while one actor gives way to the other.
            const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
            return player && player->actorId != before;
        },
        5));
    EXPECT_FALSE(scene.IsShown("SwapCanvas"));
    // A few more frames let late changes settle before the account and the actor on the ground are
    // compared.
    scene.Frames(10);
    EXPECT_EQ(PlayerData::instance().mainCharacterId, BattleInstanceManager::instance().playerActor->actorId)
        << "the Landing offered levels for another one, who stood there after the walk";
}

TEST(Lobby, SealsOpenTheDailyBoxAndTheRewardIsBooked) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5));
    // Remembered before the click. Afterwards the test only asks that the fill count has changed,
    // not in which direction.
    const int boxes = PlayerData::instance().secondDailyBoxFillCount;
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    ASSERT_TRUE(scene.RunUntil([] { return PlayerData::instance().sharedDailyBoxOpened; }, 5));
    // One click must lead to exactly one call, or the box would be paid for twice.
    EXPECT_EQ(scene.CountCalls("OpenDailyBox"), 1);
    EXPECT_EQ(PlayerData::instance().sealCount, 0);
    EXPECT_NE(PlayerData::instance().secondDailyBoxFillCount, boxes);
}

TEST(Lobby, AnErrandIsChosenAndPaid) {
    TestScene scene("veteran");
    QuestData& quests = QuestData::instance();
    UIInstanceManager::instance().ShowCanvasAsync("QuestSelectCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("QuestSelectCanvas"); }, 2));
    scene.Frames(2);
    scene.Click("QuestSelectCanvas/Panel/Other/Choose");
    ASSERT_TRUE(scene.RunUntil([&] { return quests.currentQuestStep == QuestData::Proceeding; }, 5));
    // The second offer was chosen, and indices start at 0.
    EXPECT_EQ(quests.currentQuestIndex, 1);
    EXPECT_FALSE(scene.IsShown("QuestSelectCanvas"));

    UIInstanceManager::instance().ShowCanvasAsync("QuestInfoCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("QuestInfoCanvas"); }, 2));
    scene.Frames(2);
    // Nothing has been done for the errand at this point, so the click must not send a claim.
    scene.Click("QuestInfoCanvas/Panel/Buttons/Claim");
    EXPECT_EQ(scene.CountCalls("CompleteQuest"), 0) << "not done yet";
}

// Three lamps were lit without a hit, and nothing said that they counted.
TEST(Lobby, AnErrandTellsHowFarItIsWhereItIsDone) {
    TestScene scene("fog");
    QuestData& errands = QuestData::instance();
    // Takes the offer that needs more steps, so that the progress text has a chance to appear
    // before the final one. With counts of 1 and 3 it picks index 1 and sees 1 of 3, 2 of 3 and
    // then done. On a tie it is index 1 as well.
    const int index = errands.FindQuestInfoByIndex(0)->cnt > errands.FindQuestInfoByIndex(1)->cnt ? 0 : 1;
    PlayFabApiManager::instance().RequestSelectQuest(index, {});
    scene.Frames(5);
    EnterRun(scene);
    // A copy, so that count, type and reward stay the same for the whole loop, whatever happens to
    // the quest list.
    const QuestData::QuestInfo errand = *errands.FindQuestInfoByIndex(index);
    const std::string note = "LobbyCanvas/Errand";
    SceneNews::stageCleared();
    EXPECT_FALSE(TestScene::IsShown(note)) << "nothing has counted";
    for (int done = 1; done <= errand.cnt; ++done) {
        // Each hero is tried until one of them counts. The check on temporaryAddCount then skips
        // the rest, so one round adds one step: in round 2 events are sent only while the count is
        // below 2.
        for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
            if (errands.temporaryAddCount() < done)
                errands.OnQuestEvent(QuestData::Type2ClearType(errand.tp), hero->actorId);
        SceneNews::stageCleared();
        const std::string& name = TableDataManager::instance().FindSubQuestTableData(errand.tp)->nameId;
        // The last step has a text of its own that names the reward instead of the count.
        EXPECT_EQ(TestScene::TextOf(note + "/Message"),
                  done == errand.cnt ? GetString("GameUI_ErrandDone", errand.rwd)
                                     : GetString("GameUI_ErrandProgress", GetString(name), done, errand.cnt));
    }
    EXPECT_TRUE(TestScene::IsShown(note));
    EXPECT_TRUE(scene.RunUntil([&] { return !TestScene::IsShown(note); }, 5));
    // Another stage is cleared, but the count has not moved since the last note, so none may
    // appear.
    SceneNews::stageCleared();
    EXPECT_FALSE(TestScene::IsShown(note)) << "he knows";
}

TEST(Lobby, TheChapterPageTellsOfTheNextWalk) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    // Both are set to the same chapter, so the first checks see him at the furthest point he has
    // reached. Raising highestPlayChapter further down puts the same chapter behind him.
    player.selectedChapter = player.highestPlayChapter = 12;  // the fog of the first ten spares everybody
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    const int winning = player.LevelToWin(player.selectedChapter);
    // Sets the fog and the leader's level, opens the page, reads both lines and closes it with
    // Escape, so that the next call opens it afresh. Power comes first in the result, so a phrase
    // found at position 0 opens the Power line.
    const auto lines = [&](bool fog, int level) {
        player.chaosMode = fog;
        leader.powerLevel = level;
        UIInstanceManager::instance().ShowCanvasAsync("ChapterCanvas");
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ChapterCanvas"); }, 2));
        std::string text = TestScene::TextOf("ChapterCanvas/Content/Info/Power") + " " +
                           TestScene::TextOf("ChapterCanvas/Content/Info/Penalty");
        scene.Press(eKey::Escape);
        scene.Frames(2);
        return text;
    };
    const std::string level = std::to_string(winning);
    // Called only to draw the page. The joined text holds at least the space between its parts, so
    // the empty penalty has to be read by itself.
    lines(true, winning - 5);
    EXPECT_EQ(TestScene::TextOf("ChapterCanvas/Content/Info/Penalty"), "") << "which hero it will be, nobody knows yet";
    // Five levels short of the winning level brings the warning, and reaching it exactly brings
    // the other text, so the limit itself counts as enough.
    EXPECT_EQ(lines(false, winning - 5).find(GetString("GameUI_EnterInfoDesc")), 0u);
    EXPECT_EQ(lines(false, winning).find("Most win at level " + level), 0u) << "the post names the same level";
    player.highestPlayChapter += 2;
    const int most = TableDataManager::instance().FindChapterTableData(player.selectedChapter)->suggestedMaxPowerLevel;
    EXPECT_EQ(lines(false, most).find("You find gold here up to level " + std::to_string(most)), 0u);
}

TEST(Lobby, TheEndOfAllRoadsIsCelebratedAndPlayGoesOn) {
    TestScene scene("veteran");
    EventManager& events = EventManager::instance();
    // The highest chapter comes from the same global constant as the game's limit, so the test
    // keeps up with the table. The event is reported first, and OnLobby then brings it on.
    events.OnEventClearHighestChapter(BattleInstanceManager::instance().GetCachedGlobalConstantInt("ChaosChapterLimit"),
                                      "");
    events.OnLobby();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInputLockCanvas"); }, 5));
    scene.Click("EventInputLockCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 15));
    // Only a lobby that takes input again can be left, so walking out shows that no celebration
    // screen still blocks the way.
    RoadPlayer player(scene);
    EXPECT_TRUE(player.PlayUntil([] { return !CurrentScene::IsInLobby(); }, 60));
}
