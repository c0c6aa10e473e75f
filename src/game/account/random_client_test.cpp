#include "data/utc_time.h"
#include "game/account/random_client_testing.h"

namespace {

constexpr int kSteps = 400;

void LoseSomeReply(RandomClient& client) {
    constexpr const char* calls[] = {
        "EndGame", "EndNodeWar",     "CancelChallenge", "LockEquip",           "HideWing",
        "Terms",   "UpdateUserData", "PowerLevelUp",    "ApplyStats",          "SellEquip",
        "Enhance", "OpenCharBox",    "CompleteQuest",   "ReceiveDailyPackage", "CreditProduct"};
    client.Disturb(calls[client.Roll(0, int(std::size(calls)) - 1)], Backend::Disturbance::eKind::LostReply);
}

/// Now and then a new login has to find the same. So many percent of all steps lose a reply.
void PlayAndLogIn(RandomClient& client, const char* account, int lostReplies) {
    client.PlayAs(account);
    std::string history;
    for (int i = 1; i <= kSteps && !testing::Test::HasFailure(); ++i) {
        if (client.Chance(lostReplies)) LoseSomeReply(client);
        history += client.Step() + '\n';
        if (i % 50 != 0) continue;
        const std::string before = client.State();
        client.LoginAgain();
        ASSERT_EQ(client.State(), before) << account << " after\n" << history;
        history.clear();
    }
}

/// What the lobby does with each scene: the day's draws and errands.
void BeginDay(RandomClient& client) {
    client.player().LateInitialize();
    QuestData::instance().LateInitialize();
    client.Answer();
}

/// A new login finds the same, and goes on with it.
void EndDay(RandomClient& client, const std::string& when) {
    client.wallet().legendKey = 0;  // grows at the back end alone
    const std::string before = client.State();
    client.LoginAgain();
    client.wallet().legendKey = 0;
    ASSERT_EQ(client.State(), before) << when;
    BeginDay(client);
}

}  // namespace

/// The client books everything itself and asks for nothing back, so a new login must find the same.
TEST_F(RandomClient, ANewLoginShowsTheSameState) {
    for (const char* account : {"new", "loft", "fog", "veteran"}) PlayAndLogIn(*this, account, 0);
}

/// Lost replies end in the player's "try again" or in a restart in the middle. Neither may book anything twice.
TEST_F(RandomClient, LostRepliesBookNothingTwice) {
    for (const char* account : {"new", "fog", "veteran"}) PlayAndLogIn(*this, account, 30);
    EXPECT_GT(restarts, 0);
}

/// What lapses at midnight lapses on both sides, and so does nothing else.
TEST_F(RandomClient, DaysGoBy) {
    for (const char* account : {"loft", "fog", "veteran"}) {
        PlayAs(account);
        BeginDay(*this);
        std::string history;
        for (int day = 1; day <= 40 && !HasFailure(); ++day) {
            for (int i = 0; i < 10; ++i) history += Step() + '\n';
            now = UtcMidnight(UtcDateOf(now)) + kDay - 2 * kSecond;
            Wait(4);
            EndDay(*this, account + (" on day " + std::to_string(day)) + " after\n" + history);
            history.clear();
        }
    }
}

/// The clocks of device and back end show different days for a moment, and replies get lost then too.
TEST_F(RandomClient, MidnightComesAtAnyMoment) {
    for (const char* account : {"loft", "fog", "veteran"}) {
        PlayAs(account);
        BeginDay(*this);
        std::string history;
        for (int day = 1; day <= 40 && !HasFailure(); ++day) {
            const std::int64_t ahead = Roll(-3, 3) * kSecond;
            backend->clock = [this, ahead] { return now + ahead; };
            now = UtcMidnight(UtcDateOf(now)) + kDay - 5 * kSecond;
            for (int i = 0; i < 25; ++i) {
                if (Chance(15)) LoseSomeReply(*this);
                history += Step() + '\n';
                Wait(0.4f);
            }
            EndDay(*this, account + (" on day " + std::to_string(day)) + " after\n" + history);
            history.clear();
        }
    }
}
