/*
 * Plays the mailbox through a change of month and a midnight, by moving the test's clock and
 * letting the back end deliver. Both tests then take a gift and compare the wallet with the amount
 * in the mail's definition.
 */
#include "game/account/mail_data.h"

#include "data/utc_time.h"
#include "game/account/account_testing.h"

namespace {
class MailTest : public AccountTest {};
}  // namespace

/// The one of last month lies there still, lapsed.
TEST_F(MailTest, AMonthlyLetterIsTakenOnce) {
    now = UtcMidnight({2026, 1, 1}) + kDay / 2;
    PlayAs("sea");
    Answer();
    now = UtcMidnight({2026, 2, 1}) + kDay / 2;
    LoginAgain();
    Answer(4);
    const auto takeable = [] { return MailData::instance().GetReceivableMailPresentCount(); };
    const int before = takeable(), scrolls = wallet().returnScroll;
    const int lines = MailData::instance().FindCreateMailInfo("towline1")->cn;
    // Both months' letters have this id and the day is compared only for the daily mail, so
    // OnRecvGetMail() has to pass over January's by its lapse.
    api().RequestReceiveMailPresent("towline1", 1, "cu", {.returnScroll = lines}, "", {});
    Answer();
    EXPECT_EQ(wallet().returnScroll, scrolls + lines);
    EXPECT_EQ(takeable(), before - 1);
}

TEST_F(MailTest, TheDailyMailComesRightAfterMidnight) {
    PlayAs("fog");
    Answer();
    const auto daily = [] {
        const auto& mails = MailData::instance().listMyMailData;
        return std::count_if(mails.begin(), mails.end(), [](const MyMailData& mail) { return mail.id == "ev"; });
    };
    EXPECT_EQ(daily(), 1);
    EXPECT_GT(MailData::instance().GetReceivableMailPresentCount(), 0);
    now = UtcMidnight(UtcDateOf(now)) + kDay - 60 * kSecond;
    Answer();
    EXPECT_EQ(daily(), 1);
    // 60 seconds to midnight and the 3 that the renewal waits after it make 63.
    Wait(64);
    EXPECT_EQ(daily(), 2);

    const int dia = wallet().dia, gift = MailData::instance().FindCreateMailInfo("ev")->cn;
    api().RequestReceiveMailPresent("ev", UtcDateOf(now).day, "cu", {.dia = gift}, "", {});
    Answer();
    EXPECT_EQ(wallet().dia, dia + gift);
    // Another sign-in shows whether the gift is still there, and only once.
    LoginAgain();
    EXPECT_EQ(wallet().dia, dia + gift);
}
