/*
 * Plays accounts against an embedded back end and moves a clock by hand to see how daily
 * allowances lapse and a new day begins. Most tests sign in, enter the lobby, jump to shortly
 * before midnight and let some seconds pass. What happened is then read from the flags of
 * PlayerData and from how often a request such as SetQuestList reached the back end. The device's
 * clock and that of the back end can be set apart, which shows which of the two decides.
 */
#include <fmt/format.h>

#include "backend/rulebook.h"
#include "data/utc_time.h"
#include "game/account/account_testing.h"
#include "game/account/embedded_transport.h"
#include "game/account/lobby_drop_info.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"

namespace {

class DayTest : public AccountTest {
public:
    /// To some moments before the next midnight, so that a test can watch the day turn.
    void GoToEndOfDay(std::int64_t before) { now = UtcMidnight(UtcDateOf(now)) + kDay - before; }
    // Without LateInitialize the player would not look out for midnight, so a test that waits for
    // a new day has to come through here after signing in.
    void EnterLobby() {
        player().LateInitialize();
        QuestData::instance().LateInitialize();
        Answer();
    }
};

}  // namespace

TEST_F(DayTest, ANewDayLeavesNothingOfYesterday) {
    PlayAs("veteran");
    EnterLobby();
    GoToEndOfDay(10 * kSecond);
    api().RequestPurifyChaos(0, {});
    api().RequestReceiveDailyPackage(TableDataManager::instance().shopDailyDiamondTable.dataArray[0].GemsDailyGems, {});
    api().RequestPurchaseBalancePp(TableDataManager::instance().GetGlobalConstantInt("BalancePowerPointsDay"), 0, {});
    api().RequestSelectQuest(1, {});
    Answer();
    EXPECT_TRUE(player().todayFreePurifyApplied);
    EXPECT_TRUE(player().sharedDailyPackageOpened);
    EXPECT_TRUE(player().balancePpPurchased);
    EXPECT_EQ(QuestData::instance().currentQuestStep, QuestData::Proceeding);
    EXPECT_FALSE(player().IsWaitingRefreshDailyInfo());

    // Ten seconds before midnight plus twelve ends about two seconds into the new day, which
    // leaves time to ask the back end and get its answer.
    Wait(12);
    EXPECT_FALSE(player().todayFreePurifyApplied);
    EXPECT_FALSE(player().sharedDailyPackageOpened);
    EXPECT_FALSE(player().balancePpPurchased);
    EXPECT_EQ(QuestData::instance().currentQuestStep, QuestData::Select);
    EXPECT_FALSE(player().IsWaitingRefreshDailyInfo());
    // One list from before midnight and one for the new day; the 32 days below bring it to 34.
    EXPECT_EQ(Count("SetQuestList"), 2);
    EXPECT_EQ(Count("SetNodeWarBonus"), 2);

    // And so it goes on, also into the same day of another month.
    for (int day = 0; day < 32; ++day) {
        // From just after midnight this jumps to the last second of the same day, so each round
        // crosses exactly one midnight.
        GoToEndOfDay(kSecond);
        Wait(3);
    }
    EXPECT_EQ(Count("SetQuestList"), 34);
}

TEST_F(DayTest, WhoSleptForDaysWakesIntoANewOne) {
    PlayAs("fog");
    EnterLobby();
    const int lists = Count("SetQuestList");
    // Four midnights or more go by in one step, yet only one list may be drawn.
    now += 4 * kDay + 5 * 3600 * kSecond;
    Wait(20);
    EXPECT_EQ(Count("SetQuestList"), lists + 1);
    EXPECT_FALSE(player().IsWaitingRefreshDailyInfo());
    EXPECT_FALSE(Dialogs::Tell());
}

/// A hosted service also fails in ways that do not end the session.
TEST_F(DayTest, WhatIsDrawnForTheDayArrivesThoughTheServiceFails) {
    PlayAs("fog");
    EnterLobby();
    GoToEndOfDay(kSecond);
    const Backend::Disturbance broken{.kind = Backend::Disturbance::eKind::Error, .errorCode = 1, .responseCode = 500};
    // The quest list fails twice and the bonus once, which makes the three errors counted at the
    // end.
    for (const char* name : {"SetQuestList", "SetQuestList", "SetNodeWarBonus"}) backend->Disturb(name, broken);
    Wait(5);
    QuestData& quests = QuestData::instance();
    EXPECT_FALSE(quests.CheckValidQuestList()) << "yesterday's errands";
    Wait(100);
    ASSERT_TRUE(quests.CheckValidQuestList());
    const auto drawn = [&] {
        return fmt::format("{} {} {}", quests.FindQuestInfoByIndex(0)->tp, quests.FindQuestInfoByIndex(5)->cnt,
                           player().nodeWarBonusPowerSource);
    };
    // What the client drew is compared with what a new login reads back, so a draw that never
    // reached the back end would show.
    const std::string before = drawn();
    LoginAgain();
    EnterLobby();
    EXPECT_EQ(drawn(), before);
    EXPECT_FALSE(Dialogs::Tell());
    EXPECT_EQ(Log::TakeErrors().size(), 3u);
}

TEST_F(DayTest, TheChestOpenedAtMidnightIsEmpty) {
    PlayAs("veteran");
    EnterLobby();
    // One millisecond before midnight; the two added below put the answer on the other side of it.
    GoToEndOfDay(1);
    api().RequestOpenDailyBox({}, {});
    now += 2;
    Answer();
    EXPECT_EQ(player().sealCount, 0);
    const std::string state = State();
    LoginAgain();
    EXPECT_EQ(State(), state);
}

/// The device's clock may be wrong by days until the back end has told the time.
TEST_F(DayTest, TheFirstLoginGoesByTheClockOfTheBackEnd) {
    ServerTime::deviceClock = [this] { return now + 2 * kDay; };
    PlayAs("fog");
    Wait(2);
    EXPECT_GT(MailData::instance().listMyMailData.size(), 0u);
    // By the device's clock this would be two days later.
    EXPECT_EQ(QuestData::instance().todayQuestResetTime, UtcMidnight(UtcDateOf(now)) + kDay);
}

TEST_F(DayTest, PackagesAreOfferedAnewFromTheFirstLogin) {
    std::vector<std::string> problems;
    Rulebook rules = Rulebook::Load("content", problems);
    // A reset that fell due yesterday. The account has bought packages but has no reset on record,
    // so CheckLevelPackageResetInfo has to ask for one.
    rules.offers["lvRst"] = UtcText(now - kDay);
    backend = std::make_shared<Backend>(Backend::Options{}, std::move(rules));
    backend->clock = ServerTime::deviceClock;
    PlayFabApiManager::SetTransport(std::make_unique<EmbeddedTransport>(backend));
    device = backend->PrepareAccount("veteran");
    backend->Execute("LoginWithCustomID", Json::Object({{"CustomId", device}}));
    backend->Execute("UpdateUserData", Json::Object({{"Data", Json::Object({{"lvPckLst", "[1,3]"}})}}));
    // The second login reads the list from the back end anew, and it must still come out empty.
    for (int login = 0; login < 2; ++login) {
        Login();
        Answer();
        EXPECT_EQ(player().listLevelPackage, std::vector<int>()) << "login " << login;
    }
}

TEST_F(DayTest, TheDayTurnsByTheClockOfTheBackEnd) {
    PlayAs("fog");
    EnterLobby();
    GoToEndOfDay(5 * kSecond);
    const int lists = Count("SetQuestList");
    backend->clock = [this] { return now - 4 * kSecond; };
    // Our clock is now two seconds past midnight and that of the back end two seconds before it.
    // After four more seconds both are past.
    Wait(7);
    EXPECT_EQ(Count("SetQuestList"), lists);
    Wait(4);
    EXPECT_EQ(Count("SetQuestList"), lists + 1);
    EXPECT_FALSE(Dialogs::Tell());
}

TEST_F(DayTest, ADayThatTurnsWhileASceneIsBuiltBeginsAfterwards) {
    PlayAs("fog");
    EnterLobby();
    GoToEndOfDay(kSecond);
    const int lists = Count("SetQuestList");
    // An empty builder leaves the scene without TableDataManager, which OnUpdate needs before it
    // begins a day.
    Scene::SetBuilder([] {});
    Scene::Load();
    Wait(3);
    EXPECT_EQ(Count("SetQuestList"), lists);
    SceneObject::Create("Tables")->Add<TableDataManager>();
    Wait(1);
    EXPECT_EQ(Count("SetQuestList"), lists + 1);
}

TEST_F(DayTest, TurnsThoughMidnightPassesBetweenLoginAndLobby) {
    GoToEndOfDay(kSecond);
    PlayAs("fog");
    // Set by hand because this flag does not lapse by the clock alone: finding it down proves that
    // StartNewDay ran.
    player().sharedDailyBoxOpened = true;
    now += 2 * kSecond;
    EnterLobby();
    Wait(1);
    EXPECT_FALSE(player().sharedDailyBoxOpened);
}

TEST_F(DayTest, ADeviceClockThatIsSetBackIsCorrected) {
    PlayAs("fog");
    ServerTime::deviceClock = [this] { return now - 2 * kDay; };
    Wait(62);                                                 // the next look at the clock
    EXPECT_NEAR(double(ServerTime::UtcNow() - now), 0, 100);  // the way of the answer
}

TEST_F(DayTest, AnotherAccountFindsNothingOfTheFirst) {
    const auto newcomer = [this] {
        PlayAs("new");
        player().listCharacterData[0]->serverCharacterId.clear();  // everybody has their own
        return State();
    };
    const std::string fresh = newcomer();
    Kill();
    PlayAs("veteran");
    EnterLobby();
    api().RequestReceiveDailyPackage(TableDataManager::instance().shopDailyDiamondTable.dataArray[0].GemsDailyGems, {});
    Answer();
    // No Kill this time: the second newcomer follows in the same process, where leftovers in
    // memory would show up in the state.
    player().ResetData();
    EXPECT_EQ(newcomer(), fresh);
}
