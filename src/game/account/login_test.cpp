/*
 * Plays whole sign-ins against a test back end and compares what the player then knows. Login()
 * starts an account, Wait() and Answer() let time and answers pass, and State() gives a snapshot
 * that two sign-ins can be compared by. ResetData() stands between two sign-ins in one test, so
 * that what the second knows is not simply left over.
 */
#include "data/utc_time.h"
#include "game/account/account_testing.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"

class LoginTest : public AccountTest {};

TEST_F(LoginTest, ANewPlayerStartsAtOnce) {
    Login(true);
    EXPECT_TRUE(player().newlyCreated);
    // Stops the test on a wrong count, as the last line reads element 0.
    ASSERT_EQ(player().listCharacterData.size(), 1u);
    EXPECT_EQ(player().mainCharacterId, "Actor0201");
    EXPECT_FALSE(Executed("EnterGame"));
    Wait(4.2f);
    EXPECT_NE(api().serverEnterKey, "");
    Wait(30);
    EXPECT_NE(player().listCharacterData[0]->serverCharacterId, "");
}

/// His first start knows his heroes before the back end has told of them, and pays and earns with them.
TEST_F(LoginTest, TheFirstStartKnowsWhatTheSecondIsTold) {
    Login(true);
    Wait(35);
    const std::string first = State();
    player().ResetData();
    Login(false);
    EXPECT_FALSE(player().newlyCreated);
    EXPECT_EQ(State(), first);
}

/// The device's own clock is two hours late.
TEST_F(LoginTest, TheBackEndIsClosedByItsOwnClock) {
    constexpr std::int64_t kHour = 3600 * kSecond;
    backend->clock = [this] { return now + 2 * kHour; };
    device = backend->PrepareAccount("loft");
    for (const bool isClosed : {true, false}) {
        // The back end's clock reads now + 2 h. Closed: the window runs from now + 1 h to now + 3
        // h, which holds that time but not the device's. Open: from now - 1 h to now + 1 h, which
        // holds only the device's.
        const std::int64_t start = now + (isClosed ? kHour : -kHour);
        const Json down = Json::Object({{"0", "1"}, {"1", UtcText(start)}, {"2", UtcText(start + 2 * kHour)}});
        api().Send("LoginWithCustomID", Json::Object({{"CustomId", device}, {"CreateAccount", false}}),
                   [&](const BackendAnswer& answer) {
                       // The true login answer gets the window written into its title data, as
                       // JSON within a string, before it is handed on.
                       Json login = answer.result;
                       login["TitleData"]["down"] = down.Dump();
                       api().OnRecvLoginResult(login);
                   });
        Answer(5);
        EXPECT_EQ(Dialogs::Tell(), isClosed);
        EXPECT_EQ(player().loginned, !isClosed);
        if (Dialogs::Tell()) Dialogs::Ok();
        Answer();
    }
}

/// Somebody else signs in on the same device.
TEST_F(LoginTest, ANewAccountHasNothingOfTheOneBefore) {
    Login(true);
    const std::string first = State();
    PlayAs("veteran");
    // If the veteran looked like a new player, the comparison at the end would prove nothing.
    ASSERT_NE(State(), first);
    // Gives the event manager something to carry over, which the last two checks look for.
    EventManager::instance().OnEventClearHighestChapter(ContentsManager::EquipOption, "");
    player().ResetData();
    device = "somebody else";
    Login(true);
    EXPECT_EQ(State(), first);
    EXPECT_FALSE(EventManager::instance().reservedOpenEquipOptionEvent);
    EXPECT_FALSE(EventManager::instance().IsStandbyClientEvent(EventManager::NewChapter));
}
