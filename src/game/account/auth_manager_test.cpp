/*
 * Plays through the ways an account is entered and left: linking, logging out, coming back, a lost
 * reply, a foreign answer, a cancelled sign-in and a vanished account. A provider under the test's
 * control takes the place of the sign-in, and the requests go to the test scene's back end, except
 * where one test swaps the transport. Each test starts from a signed-in guest and lets frames run
 * until the answers are in.
 */
#include "game/account/auth_manager.h"

#include "data/utc_time.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/device/notifications.h"
#include "engine/device/sign_in.h"
#include "game/account/currency_data.h"
#include "game/account/lost_tries.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/transport.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/dialogs_testing.h"
#include "game/test_scene_testing.h"

namespace {

/// Signs "Ada" in, unless she does not want to.
class Provider final : public SignInProvider {
public:
    // A silent request succeeds only while the identity is remembered. A visible one uses up one
    // of `cancels`: with 1, the first is cancelled and the second succeeds. The count may fall
    // below zero, which still means that nothing is cancelled.
    void Begin(bool silent, Answered answered) override {
        ++asked;
        const bool cancelled = silent ? !remembers : cancels > 0;
        if (!silent) --cancels;
        if (cancelled) return answered({SignInAnswer::eKind::Cancelled});
        remembers = true;
        answered({SignInAnswer::eKind::Success, "ada", "Ada", "code of Ada"});
    }
    void SignOut() override { remembers = false; }

    bool remembers = false;
    int cancels = 0, asked = 0;
};

/// Answers everything with a page of its own, as the network of a hotel does.
class Elsewhere final : public Transport {
public:
    void Send(const std::string&, const Json&, Reply reply) override { _replies.push_back(std::move(reply)); }
    void Deliver() override {
        // The list is emptied before the replies run, so that a request sent from within a reply
        // waits for the next delivery and doesn't disturb this loop. The page has no "PlayFabId",
        // and by that Login knows it for a stranger's.
        for (const Reply& reply : std::exchange(_replies, {})) reply({Json::Object({{"room", 12}})});
    }

private:
    std::vector<Reply> _replies;
};

class AuthTest : public testing::Test {
public:
    AuthTest() {
        auto own = std::make_unique<Provider>();
        // The pointer is taken before ownership passes on, so that a test can still change the
        // provider's answers.
        provider = own.get();
        SignIn::SetProvider(std::move(own));
    }

    // Refers to the living id, which changes with the next login. Tests that compare must keep a
    // copy.
    const std::string& account() { return PlayFabApiManager::instance().playFabId; }

    TestScene scene;
    AuthManager& accounts = AuthManager::instance();
    Provider* provider;
};

}  // namespace

TEST_F(AuthTest, AnAccountFromOutsideIsFoundAgain) {
    const std::string veteran = account();
    int linked = 0;
    accounts.LinkGoogleAccount([&] { ++linked; });
    scene.Run(0.5f);
    EXPECT_EQ(linked, 1);
    EXPECT_EQ(scene.CountCalls("UnlinkCustomID"), 1);
    EXPECT_FALSE(accounts.needUnlinkCustomId);

    // Both belong to the old account and must not reach the guest who follows.
    LostTries::Add();
    Notifications::Schedule({CurrencyData::EnergyNotificationId, "Full", "", UtcNow() + kDay});
    accounts.LogoutWithGoogle();
    ASSERT_TRUE(scene.RunUntilBuilt());
    // The device id was detached by the link, so the same device now gets a new account.
    EXPECT_NE(account(), veteran);
    EXPECT_EQ(LostTries::Count(), 0);
    EXPECT_TRUE(Notifications::pending().empty());
    EXPECT_TRUE(PlayerData::instance().newlyCreated);

    // The guest signs in with the same identity and chooses the older game.
    accounts.LinkGoogleAccount([&] { ++linked; });
    scene.Run(0.5f);
    // Still 1: the identity belongs to the veteran, so the question comes up and the callback
    // doesn't run.
    EXPECT_EQ(linked, 1);
    ASSERT_TRUE(Dialogs::Ask());
    provider->remembers = false;
    provider->cancels = 1;  // asked again until she signs in
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(account(), veteran);
    EXPECT_EQ(LostTries::Count(), 1);
    // Two links make two; after the restart come the silent request that fails, the visible one
    // that is cancelled, and the one that succeeds.
    EXPECT_EQ(provider->asked, 5);
}

/// The account is linked, and nobody here knows.
TEST_F(AuthTest, ALostReplyLeavesTheDeviceAsTheWayIn) {
    const std::string veteran = account();
    // The back end carries out the link, but the client sees a failure and goes on remembering a
    // guest.
    scene.backend->Disturb("LinkGoogleAccount", {Backend::Disturbance::eKind::LostReply});
    accounts.LinkGoogleAccount([] { FAIL(); });
    scene.Run(0.5f);
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    // Two starts, because a device id wrongly detached during the first would only be missed at
    // the second.
    for (int start = 0; start < 2; ++start) {
        scene.KillAndStartAgain();
        scene.Run(1);
        EXPECT_EQ(account(), veteran);
    }
    bool linked = false;
    AuthManager::instance().LinkGoogleAccount([&] { linked = true; });
    scene.Run(0.5f);
    EXPECT_TRUE(linked) << "tried again";
}

TEST_F(AuthTest, WhatIsNoLoginChangesNoAccount) {
    const std::string veteran = account();
    PlayFabApiManager::SetTransport(std::make_unique<Elsewhere>());
    accounts.LoginWithLastLoginType();
    scene.Run(0.5f);
    // The reply counts as delivered but names no account, so it has to end in the message and
    // leave the present id alone.
    EXPECT_TRUE(Dialogs::Tell());
    EXPECT_EQ(account(), veteran);
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
}

// Cancelling ends in the `failed` action of the link, which only takes the waiting display away.
// Nothing is stored and nothing asked.
TEST_F(AuthTest, CancellingLeavesTheGuestAsHeIs) {
    provider->cancels = 1;
    accounts.LinkGoogleAccount([] { FAIL(); });
    scene.Run(0.5f);
    EXPECT_FALSE(Dialogs::Ask());
    EXPECT_FALSE(WaitingNetworkCanvas::IsShow());
    EXPECT_EQ(AuthManager::GetLastLoginType(), AuthManager::Guest);
}

// The provider knows the identity, but no account at the back end has it. The failed login must
// delete the remembered kind; otherwise the restart after the message would try Google again and
// end at the same place.
TEST_F(AuthTest, WhoseLinkedAccountIsGoneCanGoOn) {
    provider->remembers = true;
    Settings::Set("_account_last_type", int(AuthManager::Google));
    PlayerData::instance().ResetData();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }, 10));
    Log::TakeErrors();
    scene.Click("OkCanvas/Panel/Yes");
    EXPECT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().loginned);
}
