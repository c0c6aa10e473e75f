/*
 * Plays through the lobby's screens with prepared accounts: the gifts of events, the pages of the
 * almanac, practice on the scales and letters to the support. Typically a test opens a screen,
 * clicks objects by their path and then compares texts, shared data or the number of calls made to
 * the backend. Since results arrive later, it waits with RunUntil for the change before it checks
 * the rest. Screens and data are reached through shared instances, so each test creates its scene
 * before it touches them.
 */
#include "data/file.h"
#include "data/text_format.h"
#include "data/utc_time.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/toggle.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/account/status_base.h"
#include "game/account/support_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/page_gain.h"
#include "game/lobby/balance/balance_canvas.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/lobby_canvas.h"
#include "game/showcase/hero_score.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

// An ASSERT that fails in here ends only this helper, not the test that called it, which then goes
// on without the screen. The 20 frames pass after the screen is shown and before anything on it is
// clicked.
void Open(TestScene& scene, const std::string& screen) {
    UIInstanceManager::instance().ShowCanvasAsync(screen);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(screen); }, 2)) << screen;
    scene.Frames(20);
}

}  // namespace

/// He had to touch it, then the way out, with nothing else to do there.
TEST(Gifts, EachDayIsTakenOnceAndByItself) {
    TestScene scene("loft");
    const std::string days = "CumulativeEventCanvas/Content/Days/WelcomeGifts/Day";
    const int gold = CurrencyData::instance().gold;
    Open(scene, "CumulativeEventCanvas");
    scene.Click(days + "3");  // not yet
    // Nothing has been clicked but a day that is refused, so these 40 come from the page taking
    // the day's money by itself.
    ASSERT_TRUE(scene.RunUntil([=] { return CurrencyData::instance().gold == gold + 40; }, 2));
    scene.Run(0.5f);
    // Day 2 is taken by now, and day 3 is not due until the progress is reset, so both clicks end
    // in a toast and send nothing.
    scene.Click(days + "2");
    scene.Click(days + "3");
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("CumulativeEventCanvas"); }, 3));
    // Three clicks and one automatic claim make a single call.
    EXPECT_EQ(scene.CountCalls("GetRewardEvent"), 1);
    CumulativeEventData::instance().ResetEventInfo();  // the next day
    EXPECT_TRUE(CumulativeEventData::instance().IsReceivableEvent(CumulativeEventData::NewAccount));
}

TEST(Gifts, TheBoardFollowsTheDayWhileItIsOpen) {
    TestScene scene("loft");
    const std::string days = "CumulativeEventCanvas/Content/Days/WelcomeGifts/Day";
    for (int day = 2; day <= 7; ++day) {
        Open(scene, "CumulativeEventCanvas");
        // Day 6 holds a box, which waits for a click; on the other days the page claims the money
        // itself.
        const bool isMoney = day != 6;
        if (!isMoney) scene.Click(days + std::to_string(day));
        // The calls add up over the loop: this account starts with day 2, so day 2 makes the first
        // call and day 7 the sixth.
        ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("GetRewardEvent") == day - 1; }, 5)) << day;
        if (day == 6) {  // a box with a tool
            ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 5));
            scene.Run(4);
            scene.Click("RandomBoxScreenCanvas/Background");
            ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 20));
            scene.Click("EquipBoxResultCanvas/Panel/Buttons/Done");
        }
        scene.RunUntil([] { return !TestScene::IsShown("CumulativeEventCanvas"); }, 3);
        Open(scene, "CumulativeEventCanvas");
        // The day turns with the page open. That must bring up no OkCanvas, and without a new day
        // the next round would have no gift to take.
        scene.WatchMidnight();
        EXPECT_FALSE(scene.IsShown("OkCanvas"));
    }
    // After day 7 and the midnight that follows, the first event is over and the second takes its
    // place on the page.
    EXPECT_FALSE(scene.IsShown(days + "7")) << "the next gifts are for the chest";
    EXPECT_TRUE(scene.IsShown("CumulativeEventCanvas/Content/Days/ChestGifts"));
}

TEST(Gifts, AToolIsLookedAtThenTakenAndPresented) {
    TestScene scene("fog");
    const std::string fog = "CumulativeEventCanvas/Content/Days/FogGifts/";
    // Returns the outcome rather than asserting, so that a missing screen ends the test itself and
    // not just the helper.
    const auto shows = [&](const char* screen) {
        const bool shown = scene.RunUntil([=] { return TestScene::IsShown(screen); }, 3);
        scene.Frames(20);
        return shown;
    };
    Open(scene, "CumulativeEventCanvas");
    scene.Click("CumulativeEventCanvas/Content/Tabs/Fog");
    scene.Frames(2);
    const int gold = PlayerData::instance().GoldOfToday(80);
    // Makes sure that the amount of today differs from the plain 80; otherwise the next check
    // would pass even if the label showed the unscaled amount.
    ASSERT_GT(gold, 80);
    EXPECT_EQ(scene.TextOf(fog + "Day5/Picture/Count2"), FormatText("{0:N0}", {gold})) << "as much as he gets";
    // Only tools and return scrolls have the info button; day 3 is neither, day 4 is a tool.
    EXPECT_FALSE(scene.IsShown(fog + "Days/Day3/Info"));
    scene.Click(fog + "Days/Day4/Info");
    ASSERT_TRUE(shows("CumulativeEventEquipInfoCanvas"));
    scene.Click("CumulativeEventEquipInfoCanvas/Panel/Info");
    ASSERT_TRUE(shows("DailyShopEquipDetailCanvas"));
    scene.Click("DailyShopEquipDetailCanvas/Content/Back");
    ASSERT_TRUE(shows("CumulativeEventEquipInfoCanvas"));
    scene.Click("CumulativeEventEquipInfoCanvas/Panel/Ok");
    // Everything he wears is made worse than the gift, so that IsOfNoUse is false and the tool is
    // presented instead of sold.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(slot)) tool->mainStatusValue = 1;
    scene.Click(fog + "Days/Day4");
    ASSERT_TRUE(shows("DailyShopEquipShowCanvas"));
    scene.Click("DailyShopEquipShowCanvas/Content/Buttons/Done");
    ASSERT_TRUE(shows("CumulativeEventCanvas"));
    EXPECT_TRUE(scene.IsShown(fog + "Days/Day4/Taken"));
}

/// "Attack +0%" was the gift of a day.
TEST(Gifts, AToolThatIsNoUseBecomesGold) {
    TestScene scene("fog");
    TimeSpaceData& tools = TimeSpaceData::instance();
    // The opposite of the test above: the worn tools become a hundred times as strong, so the gift
    // is no better than them and is sold.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = tools.GetEquippedDataByType(slot)) tool->mainStatusValue *= 100;
    // Taken before the claim: the count must come out equal because the tool is first granted and
    // then sold, while the gold must have risen.
    const int count = tools.inventoryItemCount(), gold = CurrencyData::instance().gold;
    Open(scene, "CumulativeEventCanvas");
    scene.Click("CumulativeEventCanvas/Content/Tabs/Fog");
    scene.Frames(2);
    scene.Click("CumulativeEventCanvas/Content/Days/FogGifts/Days/Day4");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("SellEquip") == 1; }, 3));
    scene.Frames(5);
    EXPECT_GT(CurrencyData::instance().gold, gold);
    EXPECT_EQ(tools.inventoryItemCount(), count);
    EXPECT_FALSE(TestScene::IsShown("DailyShopEquipShowCanvas"));
}

TEST(Gifts, OneEventFollowsTheOther) {
    struct Case {
        const char* name;
        const char* on;
        int count;   // days taken of the first event
        bool today;  // the last of them today
        bool boxOpened;
        bool active, receivable;        // the first
        bool boxActive, boxReceivable;  // the one after it
    };
    // Each row gives the state of both events for one progress. With 7 taken and the last one
    // today, the first is still active but has nothing more to give, and the second is active yet
    // cannot be received. With 7 taken the day before and the chest opened, the first is gone and
    // the second can be received. Switched off, neither is active, although 3 days are taken.
    const Case cases[] = {
        {"new", "1", 0, false, false, true, true, false, false},
        {"taken today", "1", 3, true, true, true, false, false, false},
        {"last one taken today", "1", 7, true, false, true, false, true, false},
        {"finished, chest opened", "1", 7, false, true, false, false, true, true},
        {"switched off", "0", 3, false, true, false, false, false, false},
    };
    TestScene scene("veteran");
    CumulativeEventData& events = CumulativeEventData::instance();
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        // A moment one kDay back puts the last claim on an earlier day, so that it does not count
        // as today's.
        const std::int64_t moment = ServerTime::UtcNow() - (one.today ? 0 : kDay);
        events.OnRecvCumulativeEventData(
            Json::Object({{"newuEvnt", one.on}, {"evntTp", R"([{"id": "na", "td": 7}, {"id": "no", "td": 7}])"}}),
            Json::Object({{"evtNewbLogDat2", Json::Object({{"Value", UtcText(moment)}})},
                          {"evtNewbLogCnt2", Json::Object({{"Value", std::to_string(one.count)}})}}));
        PlayerData::instance().sharedDailyBoxOpened = one.boxOpened;
        EXPECT_EQ(events.IsActiveEvent(CumulativeEventData::NewAccount), one.active);
        EXPECT_EQ(events.IsReceivableEvent(CumulativeEventData::NewAccount), one.receivable);
        EXPECT_EQ(events.IsActiveEvent(CumulativeEventData::DailyBox), one.boxActive);
        EXPECT_EQ(events.IsReceivableEvent(CumulativeEventData::DailyBox), one.boxReceivable);
    }
}

TEST(Gifts, TheChestHasAnotherWeekOfThem) {
    TestScene scene("veteran");
    std::vector<std::string> problems;
    const Json offers = ReadJson("content/backend/offers.json", problems);
    const auto record = [](const char* value) { return Json::Object({{"Value", value}}); };
    // Seven days are taken in both events and no date is given, so none of them counts as today's.
    CumulativeEventData::instance().OnRecvCumulativeEventData(
        Json::Object({{"evntTp", offers["evntTp"].Dump()}, {"evntRw", offers["evntRw"].Dump()}}),
        Json::Object({{"evtNewbLogCnt2", record("7")}, {"evtNewbDbxCnt2", record("7")}}));
    PlayerData::instance().sharedDailyBoxOpened = true;
    Open(scene, "CumulativeEventCanvas");
    const std::string week = "CumulativeEventCanvas/Content/Days/ChestGifts/";
    EXPECT_TRUE(scene.IsShown(week + "Day1/Today"));
    // The second place of the second week: 2 + 7 * (7 / 7) is 9.
    EXPECT_EQ(scene.TextOf(week + "Day2/Day"), "Day 9");
}

TEST(Gifts, OfTheFogWaitOnOpenWaterForWhoeverHasNeverFallen) {
    TestScene scene("sea");
    // The account is changed at the backend, and the game is started again so that it loads the
    // change.
    scene.backend->ChangeAccount(Json::Object({{"userData", Json::Object({{"SHchaOpn", 0}, {"even", "{}"}})}}));
    scene.KillAndStartAgain();
    ASSERT_FALSE(PlayerData::instance().chaosModeOpened);
    EXPECT_TRUE(CumulativeEventData::instance().IsReceivableEvent(CumulativeEventData::OpenChaos));
    EXPECT_TRUE(EventManager::instance().KnowsFog()) << "errands are run there, too";
    // Sent without the page, to see whether the backend grants this event's gift to an account
    // whose chaos mode has not been opened.
    PlayFabApiManager::instance().RequestReceiveEventReward("co", "cu", {}, {}, [](const std::string&) { return true; },
                                                            {});
    ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("GetRewardEvent") > 0; }, 3));
    EXPECT_EQ(scene.backend->executed().back().outcome, "done");
}

TEST(Almanac, APageIsReadForGoldAndTheNextOneFollows) {
    TestScene scene("fog");
    Open(scene, "ResearchCanvas");
    const int level = PlayerData::instance().researchLevel, gold = CurrencyData::instance().gold;
    scene.Click("ResearchCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([=] { return PlayerData::instance().researchLevel == level + 1; }, 5));
    EXPECT_LT(CurrencyData::instance().gold, gold);
    ASSERT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("ResearchCanvas/Lock"); }, 6));
    // The heading names the page that comes next: with 3 read at first, page 4 is paid for and the
    // heading then says Page 5.
    EXPECT_EQ(scene.TextOf("ResearchCanvas/Panel/Level/Name"), "Page " + std::to_string(level + 2));
}

TEST(Almanac, APageBringsWhatItPromisesToWhomItNames) {
    struct Case {
        const char* account;
        int levels;  // that he has gained since
        bool isForLeader = true;
    };
    // The levels are added to the leader's own, so a negative number makes him weaker than the
    // account has him. With 30 more, the page is expected to be for somebody else.
    for (const Case& one : {Case{"fog", -2}, Case{"fog", -1}, Case{"thinfog", -3}, Case{"thinfog", -2},
                            Case{"thinfog", 0}, Case{"fog", 30, false}}) {
        SCOPED_TRACE(one.account + std::to_string(one.levels));
        TestScene scene(one.account);
        PlayerData& player = PlayerData::instance();
        player.GetCharacterData(player.mainCharacterId)->powerLevel += one.levels;
        // The status must be worked out anew before StrengthSince is made, or the changed level
        // could be counted as a gain of the page.
        player.ReinitializeActorStatus();
        const StrengthSince since;
        Open(scene, "ResearchCanvas");
        const std::string life = "ResearchCanvas/Panel/Level/Gains/Life";
        // Read before paying, since the page moves on afterwards.
        const int promised = NumberOf(scene.TextOf(life + "/Value/Gain"));
        const int pages = player.researchLevel;
        const std::string name = CharacterData::GetLowNameByActorId(player.mainCharacterId);
        EXPECT_EQ(scene.TextOf("ResearchCanvas/Panel/Hint").find(name) != std::string::npos, one.isForLeader);
        scene.Click("ResearchCanvas/Panel/Pay");
        ASSERT_TRUE(scene.RunUntil([&] { return player.researchLevel > pages; }, 5));
        EXPECT_EQ(since.attack(), 0);
        EXPECT_EQ(scene.IsShown(life), one.isForLeader);
        const float gained = since.growth().more().hp;
        // The label is a whole number, so the gain may differ from it by up to 1. When the page is
        // not for the leader, his gain must stay within kFelt of nothing.
        EXPECT_NEAR(gained, one.isForLeader ? promised : 0, one.isForLeader ? 1 : PageGain::kFelt);
    }
}

TEST(Almanac, APageThatHeMustGrowForTellsWhatItIsWorthByThen) {
    TestScene scene("veteran");
    const ResearchTableData* next =
        TableDataManager::instance().FindResearchTableData(PlayerData::instance().researchLevel + 1);
    // Everybody is put back to level 1, where the label must give the table's own figure rather
    // than a gain worked out for the hero as he is.
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData) hero->powerLevel = 1;
    Open(scene, "ResearchCanvas");
    EXPECT_EQ(scene.TextOf("ResearchCanvas/Panel/Level/Gains/Life/Value/Gain"), '+' + std::to_string(next->displayHp));
}

TEST(Scales, PracticeRaisesWhoFellBehindButNobodyAboveTheBest) {
    TestScene scene("veteran");
    Open(scene, "BalanceCanvas");
    PlayerData& player = PlayerData::instance();
    BalanceCanvas& scales = BalanceCanvas::instance();
    const CharacterDataPtr target = player.GetCharacterData("Actor0030");
    scales.RefreshInfo("");
    EXPECT_EQ(scales.useCountSlider->max, 0) << "nobody is chosen";
    scales.RefreshInfo(target->actorId);
    EXPECT_EQ(scales.useCountSlider->max, float(player.balancePp));
    scales.RefreshInfo("Actor0201");
    EXPECT_EQ(scales.useCountSlider->max, 0) << "the best practised";

    // The hero before left the slider with a maximum of 0, so the target is chosen again before 20
    // is set.
    scales.RefreshInfo(target->actorId);
    scales.useCountSlider->SetValue(20);
    const int pp = target->pp, left = player.balancePp;
    scene.Click("BalanceCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ConfirmSpendCanvas"); }, 2));
    scene.Frames(20);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([=] { return target->pp == pp + 20; }, 5));
    EXPECT_EQ(player.balancePp, left - 20);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("BalanceCanvas/Result/Exit"); }, 6));
    scene.Click("BalanceCanvas/Result/Exit");
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("BalanceCanvas/Lock"); }, 3));
}

TEST(Scales, OfferNobodyWhereAllHavePractisedAsMuch) {
    TestScene scene("finished");
    Open(scene, "BalanceCanvas");
    scene.Click("BalanceCanvas/Panel/Empty");
    // Gives the canvas time to appear if it were going to; checked at once, the next line could
    // pass too early.
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("BalanceSelectCanvas")) << "each of them would be refused there";
    EXPECT_EQ(TestScene::TextOf("BalanceCanvas/Panel/Hint"), GetString("BalanceUI_AllHaveAsMuch"));
}

TEST(Scales, LeadToThePageWhereSomebodyGrows) {
    TestScene scene("veteran");
    Open(scene, "CharacterListCanvas");
    scene.Click("CharacterListCanvas/Panel/Show");
    ASSERT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 3));
    // Another page is left open on purpose, so that the first button being on at the end shows
    // that the way from the scales chose it.
    CharacterInfoCanvas::instance().OnClickMenuButton2();  // it remembers its last page
    LobbyCanvas::Home();
    Open(scene, "BalanceCanvas");
    BalanceCanvas::instance().RefreshInfo("Actor0030");
    BalanceCanvas::instance().useCountSlider->SetValue(BalanceCanvas::instance().useCountSlider->max);
    scene.Click("BalanceCanvas/Panel/Pay");
    scene.Frames(20);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("BalanceCanvas/Result/Exit"); }, 6));
    scene.Click("BalanceCanvas/Result/Exit");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("YesNoCanvas"); }, 3));
    scene.Frames(20);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 5));
    scene.Frames(2);
    EXPECT_TRUE(CharacterInfoCanvas::instance().menuButtonList[0]->isOn);
    EXPECT_EQ(CharacterListCanvas::instance().selectedActorId(), "Actor0030");
}

TEST(Letters, OneIsSentAndStandsLast) {
    TestScene scene("veteran");
    Open(scene, "SupportListCanvas");
    const std::size_t before = SupportData::instance().listMySupportData.size();
    scene.Click("SupportListCanvas/Panel/Go");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SupportWriteCanvas"); }, 2));
    scene.Frames(20);
    scene.Click("SupportWriteCanvas/Panel/Go");  // an empty one is not sent
    TestScene::Find("SupportWriteCanvas/Panel/Body")->Get<InputField>()->SetText("Dry feet?\nStill waiting.");
    // Leaving with Escape must neither send the letter nor lose it; the second visit sends the
    // same text without typing it again.
    scene.Press(eKey::Escape);
    scene.Frames(20);
    scene.Click("SupportListCanvas/Panel/Go");  // it still lies there
    scene.Frames(20);
    scene.Click("SupportWriteCanvas/Panel/Go");
    scene.Frames(20);
    EXPECT_EQ(TestScene::TextOf("YesNoCanvas/Panel/Yes/Label"), "Keep it") << "nobody reads it within the program";
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SupportListCanvas"); }, 5));
    const std::vector<MySupportData>& letters = SupportData::instance().listMySupportData;
    ASSERT_EQ(letters.size(), before + 1);
    EXPECT_EQ(letters.back().body, "Dry feet?\nStill waiting.");
    // One call in all: the empty try and the leaving by Escape made none.
    EXPECT_EQ(scene.CountCalls("Inquiry"), 1);
}

TEST(Letters, ALongOneSaysHowMuchRoomIsLeft) {
    TestScene scene("veteran");
    Open(scene, "SupportWriteCanvas");
    InputField& body = *TestScene::Find("SupportWriteCanvas/Panel/Body")->Get<InputField>();
    const std::string room = "SupportWriteCanvas/Panel/Room";
    for (const auto& [letters, told] :
         {std::pair{100, ""}, {450, "450 of 500 letters"}, {500, "The page is full: 500 letters."}}) {
        body.SetText(std::string(std::size_t(letters), 'a'));
        // A hidden label counts as an empty text, so at 100 letters no notice is to be seen.
        EXPECT_EQ(TestScene::IsShown(room) ? TestScene::TextOf(room) : "", told);
    }
}
