/*
 * Runs the account code through a HostedTransport against a local server in front of the fixture's
 * back end. Replies take real time, so a test sends its request, waits with Becomes until the
 * effect shows and checks the rest afterwards. The cases are a login with the calls that follow
 * it, a server that goes away and returns, a call without a login, an unprotected address and an
 * answer that is too long.
 */
#include "game/account/hosted_transport.h"

#include <chrono>

#include "game/account/account_testing.h"
#include "game/account/loopback_server_testing.h"

namespace {

class HostedTest : public AccountTest {
public:
    // Members are made before this body runs, so the server already has its address.
    HostedTest() { PlayFabApiManager::SetTransport(std::make_unique<HostedTransport>(server.address())); }
    // The server is still there at this point, so the transport goes before the service that it
    // talks to.
    ~HostedTest() override { PlayFabApiManager::SetTransport(nullptr); }

    /// Answers take real time here.
    template <class Condition>
    bool Becomes(Condition condition) {
        // Up to 5000 rounds of at least a millisecond, so it gives up after five seconds at the
        // earliest. Each round runs a frame as well, since sleeping alone would not move the game
        // on.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine.Frames(1);
        }
        return condition();
    }

    LoopbackServer server{*backend};
};

}  // namespace

TEST_F(HostedTest, TheWholeGameStateComesFromElsewhere) {
    device = backend->PrepareAccount("veteran");
    api().Send("LoginWithCustomID", Json::Object({{"CustomId", device}, {"CreateAccount", false}}),
               [this](const BackendAnswer& answer) { api().OnRecvLoginResult(answer.result); });
    // Send has only queued the call, so nothing can have been loaded yet.
    EXPECT_FALSE(player().loginned);
    ASSERT_TRUE(Becomes([&] { return player().loginned; }));
    EXPECT_TRUE(player().ContainsActor("Actor1039"));

    const int gold = wallet().gold;
    const EquipDataPtr item = inventory().GetEquipListByType(0).back();
    bool sold = false;
    api().RequestSellEquip({item}, 1, [&] { sold = true; });
    ASSERT_TRUE(Becomes([&] { return Dialogs::Tell(); }));  // a wrong price is refused there too
    EXPECT_FALSE(sold);
    EXPECT_EQ(wallet().gold, gold);

    // The service is gone for a while.
    server.Stop();
    api().RequestChangeChapter(3, {});
    // The failed call turns into a question. Yes repeats the same request, which gets through now
    // that the server is back.
    ASSERT_TRUE(Becomes([&] { return Dialogs::Ask(); }));
    server.Start();
    Dialogs::Yes();
    EXPECT_TRUE(Becomes([&] { return player().selectedChapter == 3; }));
}

TEST_F(HostedTest, WhoHasNotSignedInIsToldSo) {
    int error = 0;
    api().Send("GetUserInventory", {}, [&](const BackendAnswer& answer) { error = answer.errorCode; });
    ASSERT_TRUE(Becomes([&] { return error != 0; }));
    EXPECT_EQ(error, kNotSignedIn);
}

/// Nothing of an account goes over an open line.
TEST_F(HostedTest, ElsewhereItSpeaksOnlyProtected) {
    PlayFabApiManager::SetTransport(std::make_unique<HostedTransport>("http://192.0.2.1"));
    std::string why;
    api().Send("GetUserInventory", {}, [&](const BackendAnswer& answer) { why = answer.errorReport; });
    ASSERT_TRUE(Becomes([&] { return !why.empty(); }));
    // Curl's own words for a scheme that is not allowed, so the call failed before any connection
    // was made.
    EXPECT_EQ(why, "Unsupported protocol");
}

TEST_F(HostedTest, TakesNoAnswerWithoutEnd) {
    bool signedIn = false;
    api().Send("LoginWithCustomID", Json::Object({{"CustomId", device}, {"CreateAccount", true}}),
               [&](const BackendAnswer& answer) { signedIn = answer.Succeeded(); });
    ASSERT_TRUE(Becomes([&] { return signedIn; }));
    // 9 << 20 is 9437184 bytes, more than the 8388608 that the transport takes, while 1000 more
    // bytes do no harm.
    for (const int size : {1000, 9 << 20}) {
        server.padding = size;
        // Stays empty until the reply comes, which keeps a failure apart from no reply at all.
        std::optional<bool> succeeded;
        api().Send("GetUserInventory", {}, [&](const BackendAnswer& answer) { succeeded = answer.Succeeded(); });
        ASSERT_TRUE(Becomes([&] { return succeeded.has_value(); }));
        EXPECT_EQ(*succeeded, size == 1000);
    }
}
