/*
 * Checks that money is taken once and that what was paid for arrives once, however the game or the
 * store behaves. SlowStore takes the place of the store and holds back its answer until a test
 * calls TakeMoney, which leaves time to wait, reload the scene or disturb the back end. RealMoney
 * opens the shop with that store and buys pearls by tapping.
 */
#include "data/drops.h"
#include "engine/core/settings.h"
#include "engine/device/purchases.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/button.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/shop/shop_testing.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

/// The shop of a platform, which takes its time.
struct SlowStore final : PurchaseProvider {
    // Static, because Purchases owns the provider and the tests reach it through the class alone.
    // The count lasts from one test to the next, so it is set to 0 before each purchase that is
    // checked.
    inline static int s_asked = 0;
    inline static Answered s_answered;
    inline static std::string s_product;

    void Buy(const std::string& product, Answered answered) override {
        ++s_asked;
        s_product = product;
        s_answered = std::move(answered);
    }
    // Answers the last Buy, so one must have come before.
    static void TakeMoney(const char* receipt) { s_answered({PurchaseAnswer::eKind::Bought, s_product, receipt}); }
};

struct RealMoney : Shop {
    /// Pearls for money, with somebody who taps on and on while the store is asked.
    void BuyPearls() {
        scene.Click("CashShopCanvas/Content/Tabs/PearlsTab");
        scene.Run(1);
        // Taken once, before the first tap: the later taps go to the same pixel, whatever covers
        // the button by then.
        const Vec2 buy = Hand::PixelOf(*scene.Find("CashShopCanvas/Content/Pearls/Content/Packs/Pearls1/Buy"));
        for (int tap = 0; tap < 12; ++tap) {
            Hand::Tap(buy);
            scene.Frames(3);
        }
        // Of the 12 taps only the first may reach the store; BuyWithMoney ignores the others while
        // it is being asked.
        ASSERT_EQ(SlowStore::s_asked, 1);
    }
    void OpenSlowStore() {
        SlowStore::s_asked = 0;
        Purchases::SetProvider(std::make_unique<SlowStore>());
        scene.Press(eKey::Escape);
        scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
        ASSERT_TRUE(Shows("CashShopCanvas"));
    }
};

}  // namespace

TEST_F(RealMoney, TakesNoMoneyUnlessTheTestStoreIsOpen) {
    const std::string pearlsTab = "CashShopCanvas/Content/Tabs/PearlsTab";
    const std::string packs = "CashShopCanvas/Content/Pearls/Content/Packs";
    EXPECT_TRUE(scene.IsShown(std::string(kRows) + "PearlSource"));
    scene.Click(pearlsTab);  // Pearls by the Day last for a while
    EXPECT_FALSE(scene.IsShown(packs));

    Settings::Set("_test_store", 1);
    // The setting changes while the shop is open, so the shop is left and entered again before the
    // packs are expected.
    scene.Press(eKey::Escape);
    scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
    ASSERT_TRUE(Shows("CashShopCanvas"));
    const int pearls = Pearls();
    scene.Click(pearlsTab);
    scene.Run(1);
    scene.Click(packs + "/Pearls1/Buy");
    scene.Run(3);
    EXPECT_EQ(Pearls(), pearls + 100);
}

/// The game ends between paying and opening.
TEST_F(RealMoney, OpensThePackageThatWasPaidFor) {
    // Credits the package with no callback, so its keys lie in the wallet and nobody opens it.
    PlayFabApiManager::instance().RequestCreditProduct("package_6", "receipt", {});
    scene.Frames(2);
    scene.KillAndStartAgain();
    // Read after the restart but before the opening, so the last check shows that opening does not
    // add the energy again.
    const int energy = CurrencyData::instance().energy;
    EnterFromLobby();
    ASSERT_TRUE(Shows("OkCanvas"));
    // The notice comes from CheckUnprocessed, and its button runs DropLevelPackage.
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(Shows("EquipBoxResultCanvas"));
    EXPECT_EQ(PlayerData::instance().listLevelPackage, std::vector{6});
    EXPECT_EQ(CurrencyData::instance().energy, energy) << "the login has brought it already";
}

TEST_F(RealMoney, TakesMoneyOnceWhileTheStoreIsAsked) {
    OpenSlowStore();
    const int pearls = Pearls();
    BuyPearls();
    SlowStore::TakeMoney("paid");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    EXPECT_EQ(Pearls(), pearls + 100);
    // The receipt is both kept and sent at once; that must not make two requests.
    EXPECT_EQ(scene.CountCalls("CreditProduct"), 1);
}

TEST_F(RealMoney, LetsThePlayerGoWhenTheStoreNeverAnswers) {
    OpenSlowStore();
    BuyPearls();
    const int before = Pearls();
    // One second more than the patience of BuyWithMoney.
    scene.Run(61);
    EXPECT_TRUE(Hand::CanTouch(*scene.Find("CashShopCanvas/Content/Back")));
    SlowStore::TakeMoney("late");
    EXPECT_TRUE(scene.RunUntil([=] { return Pearls() > before; }, 10)) << "he has paid";
}

TEST_F(RealMoney, AStoreThatNeverAnswersIsAskedAgainAfterANewStart) {
    OpenSlowStore();
    BuyPearls();
    Scene::Load();
    // The store still owes its answer after the reload. Only when 60 seconds have passed may it be
    // asked anew.
    scene.Run(61);
    EnterFromLobby();
    // BuyPearls expects a count of exactly 1, so the first purchase must not be counted in.
    SlowStore::s_asked = 0;
    BuyPearls();
}

/// However the game ends after the payment, the goods are there at the next start, once.
TEST_F(RealMoney, GivesWhatWasPaidForHoweverTheGameEnds) {
    using enum Backend::Disturbance::eKind;
    struct Case {
        const char* name;
        Backend::Disturbance disturbance;
        bool inLobby = true;
        bool overMidnight = false;
    };
    const Case cases[] = {{"no connection", {Error}},
                          {"lost reply", {LostReply}},
                          {"killed before the answer", {Delay, 1000}},
                          {"lost reply at midnight", {LostReply}, true, true},
                          {"paid while on a walk", {}, false}};
    OpenSlowStore();
    for (const auto& [name, disturbance, inLobby, overMidnight] : cases) {
        SCOPED_TRACE(name);
        const int pearls = Pearls();
        SlowStore::s_asked = 0;
        BuyPearls();
        // Away from the lobby BuyWithMoney sends no CreditProduct, so there is nothing to disturb.
        if (inLobby) scene.backend->Disturb("CreditProduct", disturbance);
        // Set before the answer, since BuyWithMoney looks at the lobby only when the answer comes.
        CurrentScene::instance().lobby = inLobby;
        // The name serves as the receipt, which makes it a different one in each case.
        SlowStore::TakeMoney(name);
        scene.Frames(10);
        if (overMidnight) scene.WatchMidnight();
        scene.KillAndStartAgain();
        scene.Frames(10);
        EXPECT_EQ(Pearls(), pearls + 100);
        UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");  // the button would bring a new day's gift too
        ASSERT_TRUE(Shows("CashShopCanvas"));
        // The same number again: opening the shop must not credit the receipt a second time.
        EXPECT_EQ(Pearls(), pearls + 100);
    }
}
