/*
 * Checks the way from the lobby into a run: the walk to the post, what the sign, the card and the
 * dialogs say beforehand, and what becomes of gold, oil and open screens. A test builds a scene
 * from a named save, bends the account singletons to the case, then taps and waits for a state
 * within a time limit. The post's processing() tells that it is at work, and the run has begun
 * once CurrentScene is no longer in the lobby. Values written straight into the account need some
 * frames or a call of AccountNews before the screen is read.
 */
#include <fmt/format.h>

#include "data/json.h"
#include "data/utc_time.h"
#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/lost_tries.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/visit_calls.h"
#include "game/player_view_testing.h"
#include "game/run/result/advice.h"

namespace {

// Fills the loft through the same function that takes the answer to a grant, so the tools arrive
// as found ones do. Each gets an instance id of its own, "spare 0", "spare 1" and so on, though
// the item is the same.
void FindTools(int count) {
    Json tools = Json::Array();
    for (int i = 0; i < count; ++i)
        tools.Add(Json::Object({{"ItemInstanceId", fmt::format("spare {}", i)}, {"ItemId", "Equip0101"}}));
    TimeSpaceData::instance().OnRecvGrantEquip(Json::Object({{"ItemGrantResults", tools}}).Dump());
}

}  // namespace

TEST(SettingOut, WhoStrikesFromNearbyWalksUpToThePostThatIsTapped) {
    TestScene scene("loft");
    // Guards the premise: with a longer range he might not have to walk up to the post at all.
    ASSERT_LT(BattleInstanceManager::instance().playerActor->playerAI->currentAttackRange(), 3);
    TapPost();
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
}

/// The only golden button near the thumb sold a level.
TEST(SettingOut, TheWayOnLiesUnderTheThumbBesideWhateverIsForSale) {
    TestScene scene("loft");
    EndTitle(scene);
    // Enough gold to bring the offer of a level onto the screen. The same amount at the end proves
    // that the tap on the way on has bought nothing.
    const int gold = CurrencyData::instance().gold = 100'000;
    const std::string walk = "LobbyCanvas/Menu/Walk";
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("LobbyCanvas/Menu/Offer"); }, 3));
    ASSERT_TRUE(TestScene::IsShown(walk));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    // The open menu hides the button and Escape brings it back, so the click below falls on a
    // button that has been away once.
    scene.Click("LobbyCanvas/Menu");
    ASSERT_TRUE(scene.RunUntil([&] { return !TestScene::IsShown(walk); }, 2)) << "it lies under the ring";
    scene.Press(eKey::Escape);
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(walk); }, 2));
    scene.Click(walk);
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 6));
    EXPECT_EQ(CurrencyData::instance().gold, gold);
}

// Some strike farther with one blow than with another, and he does not come nearer than he must.
TEST(SettingOut, EveryHeroReachesThePostFromTheEndOfHisRange) {
    // The table can be read only when a scene stands, so the count begins at 1 to let the first
    // pass in and is then replaced by the number of rows. With 0 nothing would be tested.
    for (std::size_t i = 0, heroes = 1; i < heroes; ++i) {
        TestScene scene("loft");
        const auto& rows = TableDataManager::instance().actorTable.dataArray;
        heroes = rows.size();
        BattleInstanceManager::instance().standbySwapPlayerActor = true;
        const Vec3 post = Flat(GatePillar::instance().transform().position());
        // He starts exactly his attackRange from the post on flat ground: with a range of 5 he
        // stands 5 units in front of it. If a shorter blow is chosen there, he must still come
        // close enough.
        Instantiate(LoadNow(rows[i].prefabAddress))->transform.SetPosition(post - kForward * rows[i].attackRange);
        scene.Frames(2);
        TapPost();
        EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6)) << rows[i].actorId;
    }
}

// A newcomer touches the words themselves.
TEST(SettingOut, HeSetsOutWhereverTheSignOfThePostIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 5));
    scene.Run(1);
    const SceneObject& plate = *TestScene::Find("PostSign/Box/Plate");
    // Measured from the middle of the plate its edge is at 0.5 of the width, so 0.45 lies just
    // inside the end of the words.
    const Vec3 end = plate.transform.TransformPoint({plate.Need<Rect>().width() * 0.45f, 0, 0});
    TapAt(end);
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

/// Only the lamp below it could be tapped.
TEST(SettingOut, TheFirstSignOfAllCanBeTapped) {
    TestScene scene("new");
    // The account is changed in the backend and the game started again, so that the lobby is built
    // for chapter 1 from the beginning and not altered afterwards.
    scene.backend->ChangeAccount(Json::Object({{"statistics", Json::Object({{"highestPlayChapter", 1}})},
                                               {"userData", Json::Object({{"selectedChapter", "1"}})}}));
    scene.KillAndStartAgain();
    EndTitle(scene);
    scene.Run(2);
    TapAt(TestScene::Find("SpawnLandingFirst/Sign/Plate")->transform.position());
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

TEST(SettingOut, TheSignPromisesNoVictoryToWhoIsTooWeak) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 5;
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 5));
    const int named = player.LevelToWin(5);
    // If level 20 is named, 21, 20 and 19 must go without a warning, while 18 and 17 must get one.
    // The limit is thus one level below the named one.
    for (const int level : {named + 1, named, named - 1, named - 2, named - 3}) {
        leader.powerLevel = level;
        AccountNews::heroesChanged();
        const std::string words = TestScene::TextOf("PostSign/Box/Plate/Words");
        // A warning can take three forms, and one of them is enough: the level itself, the words
        // for a hard but possible win, or the plain text about what is needed.
        const bool isWarned = words.find("level " + std::to_string(named)) != std::string::npos ||
                              words.find(GetString("GameUI_HardButWon")) != std::string::npos ||
                              words.find(GetString("GameUI_EnterInfoDesc")) != std::string::npos;
        EXPECT_EQ(isWarned, level < named - 1) << words << " is to go when he has nearly reached it";
    }
}

/// The golden sign said "Rust: attack speed −20%", as if it were a prize.
TEST(SettingOut, TheSignCallsNobodyWithADrawback) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 5));
    PlayerData& player = PlayerData::instance();
    player.chaosMode = false;
    for (const CharacterDataPtr& hero : player.listCharacterData)
        hero->powerLevel = hero->actorId == player.mainCharacterId ? 60 : 1;  // nobody else could go
    int count = 0;
    for (int chapter = 1; chapter < 18; ++chapter) {
        // PenaltyAhead is asked with a hero and no chapter, so the stage ahead has to be in place
        // before the call.
        StageDataManager::instance().nextStageTableData =
            TableDataManager::instance().FindStageTableData(chapter, 1, false);
        if (!PenaltyAhead(player.mainCharacterId)) continue;
        ++count;
        player.selectedChapter = player.highestPlayChapter = chapter;
        AccountNews::heroesChanged();
        const std::string words = TestScene::TextOf("PostSign/Box/Plate/Words");
        EXPECT_NE(words.find(GetString("GameUI_ToChapter", GetChapterNumber(chapter))), std::string::npos) << words;
        // This is the real minus sign, not a hyphen, so a hyphenated word on the sign does no
        // harm.
        EXPECT_EQ(words.find("−"), std::string::npos) << words;
        scene.Frames(1);  // its place follows
    }
    // Chapters without a penalty for the leader are passed over above; without this check the test
    // would also pass if that were so for all of them.
    EXPECT_GT(count, 0);
}

TEST(SettingOut, TheLevelNamedAfterAFallIsNamedUntilHeHasReachedIt) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 5;
    // A reference into the hero's own data: the loop below raises the real level, and
    // LevelToGrowTo sees it.
    int& level = player.GetCharacterData(player.mainCharacterId)->powerLevel;
    level = player.LevelToWin(5) - 3;
    LostTries::Add();
    const int fair = player.LevelToWin(5);
    // If 20 is the level after the fall and he fell at 17, then 17, 18 and 19 must each name 20.
    // The loop ends with him at 20, where 0 says that nothing is left to reach.
    for (; level < fair; ++level) EXPECT_EQ(player.LevelToGrowTo(5), fair) << level;
    EXPECT_EQ(player.LevelToGrowTo(5), 0);
}

TEST(SettingOut, TheLevelThatAChapterNeedsStaysTheSameHoweverOftenHeFalls) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    for (const ChapterTableData& row : TableDataManager::instance().chapterTable.dataArray) {
        const int chapter = row.chapter;
        if (chapter < 2 || !ContentsManager::HasClearRoad(chapter)) continue;
        player.selectedChapter = player.highestPlayChapter = chapter;
        // The falls counted for the chapter before must not weigh on this one.
        LostTries::Forget();
        int& level = player.GetCharacterData(player.mainCharacterId)->powerLevel;
        const int named = player.LevelToWin(chapter);
        // For a named level of 20 this runs from 17 to 22: the first three must name 20, the
        // others 0. Where the named level is 2 it starts at 1 and not at -1.
        for (level = std::max(named - 3, 1); level <= named + 2; ++level) {
            EXPECT_EQ(player.LevelToGrowTo(chapter), level < named ? named : 0) << chapter << " at " << level;
            // The falls add up from level to level, so the later ones are checked after several
            // falls, and the named level may not move after one of them.
            LostTries::Add();
            EXPECT_EQ(player.LevelToWin(chapter), named) << chapter << " after a fall at " << level;
        }
    }
}

TEST(SettingOut, TheSignNamesWhoeverHasBeatenThePlayerOnOpenWater) {
    for (const int level : {30, 66}) {
        TestScene scene("sea");
        EndTitle(scene);
        OpenWater::Remember(OpenWater::kWater - 1, "");
        OpenWater::MeetBoss("MothAndKite", OpenWater::kWater);  // a long name
        PlayerData& player = PlayerData::instance();
        player.GetCharacterData(player.mainCharacterId)->powerLevel = level;
        const std::string name = GetString("MonsterName_MothAndKite");
        const auto isTold = [&] {
            return TestScene::TextOf("PostSign/Box/Plate/Words").find(name) != std::string::npos;
        };
        // Plate and name are awaited together, because the sign may show other words first.
        EXPECT_TRUE(scene.RunUntil([&] { return TestScene::IsShown("PostSign/Box/Plate") && isTold(); }, 8)) << level;
        EXPECT_EQ(CutTexts(), std::vector<std::string>()) << level;
    }
}

/// "Marrit can reach level 24" still stood there when the gold had gone into something else.
TEST(SettingOut, TheSignNamesNoLevelWhoseGoldIsSpent) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 9;
    TimeSpaceData::instance().ClearInventory();  // better tools would be the first advice
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    leader.powerLevel = player.LevelToWin(9) - 2;
    leader.limitBreakLevel = 9;
    leader.pp = leader.maxPp();
    // Exactly the price of his next level, read after his level is set above. One coin less is
    // then enough to put it out of reach.
    CurrencyData::instance().gold = PowerLevelCost::Of(leader.actorId).price;
    const std::string advice =
        GetString("GameUI_AdviceLevel", CharacterData::GetLowNameByActorId(leader.actorId), leader.powerLevel + 1);
    const auto isTold = [&] { return TestScene::TextOf("PostSign/Box/Plate/Words").find(advice) != std::string::npos; };
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown("PostSign/Box/Plate") && isTold(); }, 5));
    // The gold is changed without any news of it, so the sign has to notice by itself within two
    // frames.
    --CurrencyData::instance().gold;
    scene.Frames(2);
    EXPECT_FALSE(isTold());
}

/// "Most win at level 28. Holm is at 26.", and then he won at 22.
TEST(SettingOut, NearlyStrongEnoughHeHearsOfNoLevelOutOfHisReach) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 9;
    CurrencyData::instance().gold = 0;
    const int needed = player.LevelToWin(9);
    // If level 28 is needed, he stands at 25 and then at 24. Three short still counts as hard but
    // won, four short does not, and in neither case is the 28 named while he has no gold.
    for (const int lacking : {3, 4}) {
        player.GetCharacterData(player.mainCharacterId)->powerLevel = needed - lacking;
        const std::string words = GatePillar::TellWhatItTakes(9);
        EXPECT_EQ(words.starts_with(GetString("GameUI_HardButWon")), lacking == 3) << words;
        EXPECT_EQ(words.find("level " + std::to_string(needed)), std::string::npos) << words;
    }
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    leader.limitBreakLevel = 9;
    leader.pp = leader.maxPp();
    CurrencyData::instance().gold = 1000000;
    EXPECT_EQ(GatePillar::TellWhatItTakes(9), "") << "the golden button sells it";
}

/// He had paid for three levels when he read that somebody else does better there.
TEST(SettingOut, WhomTheRoadSparesIsNamedBeforeLevelsOfTheOther) {
    TestScene scene("veteran");
    KnowTheLanding();
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.chaosMode = false;
    player.selectedChapter = player.highestPlayChapter = 12;
    StageDataManager::instance().nextStageTableData = TableDataManager::instance().FindStageTableData(12, 1, false);
    // All are equally strong, so only the penalty of the road can speak for somebody else.
    for (const CharacterDataPtr& hero : player.listCharacterData) hero->powerLevel = player.LevelToWin(12) - 3;
    CurrencyData::instance().gold = 1000000;
    const StagePenaltyTableData* penalty = PenaltyAhead(player.mainCharacterId);
    ASSERT_TRUE(penalty);
    const CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    const CharacterData* spared = FindSpared(*penalty, leader);
    ASSERT_TRUE(spared);
    // The box and the new tools are marked as dealt with, so that the card on the menu is free for
    // the advice.
    player.sharedDailyBoxOpened = true;
    TimeSpaceData::instance().grantNewEquip = false;
    for (int call = 0; call < 2; ++call) VisitCalls::instance().OnFollowed();  // nothing else calls
    const std::string words = TellWhoFitsAhead(*penalty, leader.actorId), card = "LobbyCanvas/Menu/Offer/Use";
    // The advice has to be the last line of the card, below the offer itself; the line break in
    // front makes sure that it begins a line.
    const auto isTold = [&] { return TestScene::TextOf(card).ends_with('\n' + words); };
    EXPECT_TRUE(scene.RunUntil(isTold, 5)) << TestScene::TextOf(card);
    EXPECT_EQ(GatePillar::TellWhatItTakes(12).find(words), std::string::npos) << "once on a screen is enough";
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    // Without gold the card has no level to sell, so the post has to give the advice that it left
    // to the card a moment ago.
    CurrencyData::instance().gold = 0;
    EXPECT_TRUE(GatePillar::TellWhatItTakes(12).ends_with(words)) << "nothing else says it";
    GatePillar::KeepWhoWalks(12);
    EXPECT_EQ(GatePillar::TellWhatItTakes(12).find(words), std::string::npos) << "he has answered";
}

/// He paid three times for somebody whom the road made slower, and was told so on leaving.
TEST(SettingOut, BeforeHePaysForSomebodyWhomTheRoadWeakensHeIsAskedWhoWalks) {
    TestScene scene("veteran");
    KnowTheLanding();
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.chaosMode = false;
    // The assignment runs from right to left, so the chapter being played, the highest one and the
    // selected one are all 12.
    player.selectedChapter = player.highestPlayChapter = StageManager::instance().playChapter = 12;
    for (const CharacterDataPtr& hero : player.listCharacterData) hero->powerLevel = player.LevelToWin(12) - 3;
    CurrencyData::instance().gold = 1000000;
    StageDataManager::instance().nextStageTableData = TableDataManager::instance().FindStageTableData(12, 1, false);
    ASSERT_TRUE(PenaltyAhead(player.mainCharacterId));
    LevelSign& sign = LobbyCanvas::instance().dotMainMenuButton->Need<LevelSign>();
    const auto isAsked = [] { return TestScene::IsShown("FullscreenYesNoCanvas"); };
    sign.TakeLevel();
    ASSERT_TRUE(scene.RunUntil(isAsked, 2));
    // A second passes with the question open, and no level may be bought before it is answered.
    scene.Run(1);
    EXPECT_EQ(scene.CountCalls("PowerLevelUp"), 0);
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/No");
    EXPECT_FALSE(GatePillar::instance().AdviseSpared({})) << "once is enough";
    EXPECT_EQ(GatePillar::TellWhomRoadSpares(), "");
    EXPECT_FALSE(IsPenaltyNews(*PenaltyAhead(player.mainCharacterId))) << "nor does the road tell of it";
    // The answer "No" keeps the hero, and the purchase that was held back goes through without
    // another tap.
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("PowerLevelUp") > 0; }, 1)) << "he stays with him";
}

/// Whoever sets out at once has seen nothing else.
TEST(SettingOut, TheNameOfANewChapterComesWithWhatItTakes) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    // The chapter is set before the news goes out, since the banner has to tell what this chapter
    // takes.
    player.selectedChapter = player.highestPlayChapter = 9;
    AccountNews::chapterOpened(9);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 5));
    EXPECT_TRUE(TestScene::IsShown("NewChapterCanvas/Banner/Advice"));
    const std::string words = TestScene::TextOf("NewChapterCanvas/Banner/Advice/Words");
    EXPECT_TRUE(words.starts_with(GetString("GameUI_EnterInfoDesc"))) << words;
}

TEST(SettingOut, OnTheWayToThePostHeWalksRoundWhatStandsThere) {
    TestScene scene("loft");
    const Vec3 post = GatePillar::instance().transform().position();
    const Vec3 hero = BattleInstanceManager::instance().playerActor->transform().position();
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->Add<BoxCollider>()->SetSize({4, 2, 0.5f});
    // The wall stands halfway and faces along the path, so its 4 units lie across the way and its
    // 0.5 along it. Going straight on is blocked, and he has to go about 2 units to one side.
    wall->transform.SetPose((post + hero) * 0.5f, LookRotation(Flat(post - hero)));
    scene.Frames(2);
    TapAt(post + kUp);
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

TEST(SettingOut, WhoWantsToTryAHardChapterIsAskedOnce) {
    TestScene scene("loft");
    constexpr int kHard = 7;
    PlayerData& account = PlayerData::instance();
    // Sets level and chapter anew at each call, because it is used again after the scene and the
    // account have been loaded afresh. The result tells whether the question came within 4
    // seconds.
    const auto tapPost = [&] {
        account.GetCharacterData(account.mainCharacterId)->powerLevel = 1;  // another hero is clearly stronger
        StageManager::instance().playChapter = kHard;
        scene.Frames(30);
        TapPost();
        return scene.RunUntil([] { return TestScene::IsShown("FullscreenYesNoCanvas"); }, 4);
    };
    ASSERT_TRUE(tapPost());
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/No");
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10)) << "he has said that he goes";
    // The run is ended before the scene loads, since the next tap on the post needs the lobby.
    ClientSaveData::instance().OnEndGame();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    // The answer outlives the run and the new scene: on the same account the hard chapter is not
    // questioned again.
    EXPECT_FALSE(tapPost());

    // Another id stands for another player, who has not answered yet, so the question must come
    // back.
    PlayFabApiManager::instance().playFabId = "somebody else";
    ClientSaveData::instance().OnEndGame();
    account.ResetData();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(tapPost()) << "on another account";
}

TEST(SettingOut, WhoBringsHisOwnLightToOpenWaterIsNotHeldUpByAStrongerOne) {
    for (const bool hasLight : {false, true}) {
        TestScene scene("veteran");
        PlayerData& account = PlayerData::instance();
        for (const CharacterDataPtr& hero : account.listCharacterData) hero->powerLevel = 40;
        account.GetCharacterData(OpenWater::WhoseTurn()->actorId)->powerLevel = 90;
        const CharacterData& walker = *account.GetCharacterData(account.mainCharacterId);
        if (hasLight) OpenWater::Remember(OpenWater::LampOfLights(), walker.actorId);
        StageManager::instance().playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
        scene.Frames(30);
        TapPost();
        const auto isAsked = [] { return TestScene::IsShown("FullscreenYesNoCanvas"); };
        // Either a question or the start of the run ends the wait, and both are valid here, so the
        // result is not checked.
        scene.RunUntil([&] { return isAsked() || !CurrentScene::IsInLobby(); }, 8);
        // Without a question the Ref stays empty, and the check below must test it before it reads
        // the text.
        const Ref<Text> question = isAsked() ? FullscreenYesNoCanvas::instance().messageText : Ref<Text>();
        const std::string other = CharacterData::GetLowNameByActorId(OpenWater::WhoseTurn()->actorId);
        EXPECT_EQ(question && question->text.find(other) != std::string::npos, hasLight);
    }
}

TEST(SettingOut, WhomTheWeatherAheadWeakensHearsWhomItSpares) {
    TestScene scene("veteran");
    PlayerData& account = PlayerData::instance();
    account.chaosMode = false;
    const TableDataManager& tables = TableDataManager::instance();
    // Everybody gets the level suggested for the chapter, so the question can come from the
    // weather and not from a lack of strength.
    const int level = tables.FindChapterTableData(StageManager::instance().playChapter)->suggestedPowerLevel;
    for (const CharacterDataPtr& hero : account.listCharacterData) hero->powerLevel = level;
    ++account.GetCharacterData(account.mainCharacterId)->powerLevel;  // the air takes as much
    scene.Frames(30);
    // Set after the frames above have run, so that nothing in them can replace the stage before
    // the tap.
    StageDataManager::instance().nextStageTableData = tables.FindStageTableData(12, 1, false);
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("FullscreenYesNoCanvas"); }, 4));
    EXPECT_NE(FullscreenYesNoCanvas::instance().messageText->text.find("25% faster on the next road"),
              std::string::npos);
    EXPECT_FALSE(FullscreenYesNoCanvas::instance().yesFace->flat) << "the bright button would be against the advice";
}

TEST(SettingOut, WhoCouldGrowIsLedThereBeforeAHardChapter) {
    TestScene scene("loft");
    PlayerData& account = PlayerData::instance();
    // With all at level 1 there is no stronger hero to send instead, and without tools the advice
    // left is to raise the leader, who has the pp for it.
    for (const CharacterDataPtr& hero : account.listCharacterData) hero->powerLevel = 1;
    account.GetCharacterData(account.mainCharacterId)->pp = 500;
    TimeSpaceData::instance().ClearInventory();
    StageManager::instance().playChapter = 7;
    scene.Frames(30);
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("FullscreenYesNoCanvas"); }, 4));
    scene.Frames(30);
    // "Yes" follows the advice and leads to the screen where a level is paid for; "No" would set
    // out.
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/Yes");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Panel/Pay"); }, 3));
}

TEST(SettingOut, WhoseLoftIsFullFindsHimselfWhereToolsAreSold) {
    TestScene scene("loft");
    FindTools(TimeSpaceData::InventoryVisualMax);
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EquipSellCanvas"); }, 6));
    // The screen gets a few frames to fill its list before the note for an empty one is looked
    // for.
    scene.Frames(5);
    EXPECT_FALSE(TestScene::IsShown("EquipSellCanvas/Content/Well/Empty")) << "though nothing hangs on a hook";
}

TEST(SettingOut, WhoseLoftIsNearlyFullHearsOfItOnceAndMayWalkOn) {
    TestScene scene("loft");
    FindTools(TimeSpaceData::InventoryNearlyMax);
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("FullscreenYesNoCanvas"); }, 6));
    scene.Frames(30);
    // "No" turns down the clearing up and lets him go on, without a second tap on the post.
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/No");
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
}

TEST(SettingOut, ARefusedRunCostsNoOil) {
    TestScene scene("loft");
    const int energy = CurrencyData::instance().energy;
    // Arranged before the tap, because the refusal has to meet the very call that starts the run.
    scene.backend->Disturb("EnterGame", {Backend::Disturbance::eKind::Refusal});
    TapPost();
    // The oil is taken before the refusal is dealt with. Waiting for this drop matters: otherwise
    // the last check would also hold if none had ever been taken.
    ASSERT_TRUE(scene.RunUntil([&] { return CurrencyData::instance().energy < energy; }, 6));
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ConfirmSpendCanvas"); }, 6)) << "oil is offered";
    scene.Frames(2);
    EXPECT_EQ(CurrencyData::instance().energy, energy);
}

TEST(SettingOut, WhoLacksOilHearsHowLongItTakesAndCanWaitForIt) {
    TestScene scene("loft");
    CurrencyData& wallet = CurrencyData::instance();
    const int need = TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    wallet.energy = wallet.energyMax;
    // Leaves one less than a run needs: with 30 in the lamp and 5 needed, 26 are used and 4
    // remain.
    ASSERT_TRUE(wallet.UseEnergy(wallet.energy - need + 1));
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ConfirmSpendCanvas"); }, 6));
    scene.Frames(2);
    // The clock is put 50 seconds before the next oil, so the message has to count "0:50".
    scene.now = wallet.energyRechargeTime() - 50 * kSecond;
    scene.Frames(2);
    const std::string words = TestScene::TextOf("ConfirmSpendCanvas/Panel/Message");
    EXPECT_NE(words.find("0:50"), std::string::npos) << words;
    // Now the clock stands exactly at the moment of the recharge; the missing oil comes, and the
    // offer has to close without a touch.
    scene.now += 50 * kSecond;
    scene.Frames(5);
    EXPECT_FALSE(TestScene::IsShown("ConfirmSpendCanvas")) << "it is there";
}

/// The post takes a second to open, and a quick hand is at the mail meanwhile.
TEST(SettingOut, ARunBeginsWithoutTheScreensOfTheLobby) {
    TestScene scene("loft");
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
    // Opened while the post is at work but the run has not begun, which is the gap that this test
    // is about.
    OpenFromMenu(scene, "Mail", "MailCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
    scene.Frames(10);
    EXPECT_FALSE(StackCanvas::IsStacked());
    EXPECT_FALSE(scene.IsShown("MailCanvas"));
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu"));
}

/// The post is opening already, and the one who touched it opens something else.
TEST(SettingOut, WhatAQuickHandOpensDoesNotLieOverTheRun) {
    TestScene scene("loft");
    TapPost();
    ASSERT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
    scene.Click("LobbyCanvas/Top/Settings");
    // The settings must really have been open; otherwise their absence in the run would prove
    // nothing.
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SettingCanvas"); }, 2));
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
    scene.Frames(10);
    EXPECT_FALSE(scene.IsShown("SettingCanvas"));
}
