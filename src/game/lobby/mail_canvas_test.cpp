/*
 * Plays the mail page from the menu, from the Landing and up to the moment a letter lapses. The
 * tests load a named account, change its data directly through the singletons, then click and wait
 * for the count of receivable letters or for a page to change. Balances are noted before the
 * click, as the checks compare against them.
 */
#include "data/text_format.h"
#include "data/utc_time.h"
#include "game/account/currency_data.h"
#include "game/account/mail_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_testing.h"
#include "game/shop/daily_shop/daily_shop_data.h"

TEST(Mail, LettersBringWhatTheySay) {
    TestScene scene("loft");
    const int pearls = CurrencyData::instance().dia;
    const int letters = MailData::instance().GetReceivableMailPresentCount();
    ASSERT_GT(letters, 0);
    OpenFromMenu(scene, "Mail", "MailCanvas");
    scene.Click("Take");
    // The reward arrives with the answer to a request, so the test waits for the count to fall
    // before it compares Pearls.
    ASSERT_TRUE(scene.RunUntil([=] { return MailData::instance().GetReceivableMailPresentCount() < letters; }, 5));
    EXPECT_GT(CurrencyData::instance().dia, pearls);
}

TEST(Mail, OneTouchTakesEveryLetter) {
    TestScene scene("veteran");
    // Letters without a reward would remain after the touch, and the test expects the page to
    // close because nothing is left.
    std::erase_if(MailData::instance().listMyMailData, [](const MyMailData& letter) {
        const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(letter.id);
        return info && info->tp.empty();  // nothing to be taken, but to be read
    });
    OpenFromMenu(scene, "Mail", "MailCanvas");
    ASSERT_GT(MailData::instance().GetReceivableMailPresentCount(), 1);
    ASSERT_TRUE(DailyShopData::instance().IsFreeItemWaiting());
    const int gold = CurrencyData::instance().gold, pearls = CurrencyData::instance().dia;
    scene.Click("MailCanvas/Content/TakeAll");
    ASSERT_TRUE(scene.RunUntil([] { return MailData::instance().GetReceivableMailPresentCount() == 0; }, 3));
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/TakeAll"));
    scene.Frames(30);
    EXPECT_EQ(scene.TextOf("MailCanvas/Content/Wallet/Pearls/Value"),
              FormatText("{0:N0}", {CurrencyData::instance().dia}));
    const std::string told = TestScene::TextOf("ToastCanvas/Toast/Message");
    // If gold rose by 1500, the toast has to contain "1,500". A currency that did not change need
    // not be mentioned.
    for (const int came : {CurrencyData::instance().gold - gold, CurrencyData::instance().dia - pearls})
        EXPECT_TRUE(came == 0 || told.find(FormatText("{0:N0}", {came})) != std::string::npos) << came << ": " << told;
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("MailCanvas"); }, 3)) << "nothing is left to do there";
    EXPECT_FALSE(DailyShopData::instance().IsFreeItemWaiting()) << "nor in the shop";
}

/// It took the menu, its button, the one on the page, and the way back.
TEST(Mail, OneTouchOnTheLandingTakesTheLettersAndLeadsBack) {
    TestScene scene("loft");
    EndTitle(scene);
    KnowTheLanding();
    // Letters are held back until HasWalkedToday() is true, so today's day number is entered as
    // that of the last walk.
    OwnRecords::Set("_DayOfLastWalk", int(ServerTime::UtcNow() / kDay));
    // With nothing to spend, no purchase competes with the letters for the plate. Pearls at zero
    // also make the later check for more than zero prove that the reward came.
    PlayerData::instance().sealCount = CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    TimeSpaceData::instance().grantNewEquip = false;
    EventBoard::instance().object().SetActive(false);  // nothing else calls
    const std::string plate = "LobbyCanvas/Menu/Growth";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(plate); }, 5));
    ASSERT_EQ(TestScene::TextOf(plate + "/Name"), GetString("GameUI_LettersWait"));
    scene.Run(1);
    scene.Click(plate);
    ASSERT_TRUE(scene.RunUntil([] { return MailData::instance().GetReceivableMailPresentCount() == 0; }, 3));
    EXPECT_GT(CurrencyData::instance().dia, 0);
    // An empty stack means that the page has closed without a second touch.
    EXPECT_TRUE(scene.RunUntil([] { return !StackCanvas::IsStacked(); }, 2));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(plate));
}

TEST(Mail, TheLastLetterThatLapsesLeavesAnEmptyBox) {
    TestScene scene("loft");
    std::vector<MyMailData>& letters = MailData::instance().listMyMailData;
    const auto withReward = std::find_if(letters.begin(), letters.end(), [](const MyMailData& letter) {
        const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(letter.id);
        return info && !info->tp.empty();
    });
    ASSERT_NE(withReward, letters.end());
    // A copy, because the list is replaced below and the iterator would then point to nothing.
    MyMailData last = *withReward;
    const int days = MailData::instance().FindCreateMailInfo(last.id)->ti;
    // Sets the arrival so that the letter lapses three seconds from now: with a `ti` of 7 it came
    // seven days ago, less three seconds.
    last.rcvDat = UtcText(ServerTime::UtcNow() + 3 * kSecond - days * kDay);
    letters = {last};
    OpenFromMenu(scene, "Mail", "MailCanvas");
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/Empty"));
    // Moves the clock past the end. The row then hides itself in its update and has the page check
    // whether it is empty.
    scene.now += 3 * kSecond;
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("MailCanvas/Content/Empty"); }, 1));
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/TakeAll"));
}
