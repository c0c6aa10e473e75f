/*
 * Plays the dialogs in a scene of their own for each test: clicks, presses of the back key and
 * time that is run by hand, followed by looks at texts, alpha and what is active. Objects are
 * named by their paths from the root, so a renamed node in a template breaks these tests as well.
 * Dialogs are shown straight from their instance or by UIInstanceManager, which loads a screen
 * first and so needs some frames before it can be used. The times passed to `Run` are chosen
 * around the durations of the dialogs, and a changed duration needs new numbers here.
 */
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/dialogs_testing.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"
#include "game/words_in_sight_testing.h"

namespace {

// The fixture is built anew for each test, so no dialog, wallet or pooled badge is carried from
// one to the next.
class DialogsTest : public testing::Test {
public:
    TestScene scene;
};

}  // namespace

// The button closes the dialog before it runs the action. Closing gives back the order of the
// template, and the second call passes -1, so the order is `order` again and not `order + 5`.
TEST_F(DialogsTest, AnActionMayShowTheSameDialogAgain) {
    int runs = 0;
    OkCanvas& dialog = OkCanvas::instance();
    const int order = dialog.Get<Canvas>()->sortOrder();
    dialog.ShowCanvas(
        true, "One", "First",
        [&] {
            // The running action replaces the stored one. That works because the dialog has moved
            // it out before calling it.
            ++runs;
            dialog.ShowCanvas(
                true, "Two", "Second", [&] { ++runs; }, -1, true);
        },
        order + 5);
    EXPECT_EQ(TestScene::TextOf("OkCanvas/Panel/Message"), "First");
    scene.Click("OkCanvas/Panel/Yes");
    EXPECT_EQ(TestScene::TextOf("OkCanvas/Panel/Message"), "Second");
    EXPECT_EQ(dialog.Get<Canvas>()->sortOrder(), order);
    // The last argument of the second call was true, so a tap beside the panel must neither close
    // it nor count as a run.
    dialog.OnClickBackgroundButton();
    EXPECT_TRUE(Dialogs::Tell()) << "only the button answers";
    scene.Click("OkCanvas/Panel/Yes");
    EXPECT_FALSE(Dialogs::Tell());
    EXPECT_EQ(runs, 2);
}

TEST_F(DialogsTest, AQuickFingerAnswersOnceAndMayBeAskedAgain) {
    std::string answers;
    FullscreenYesNoCanvas& question = FullscreenYesNoCanvas::instance();
    const auto ask = [&](const Action& no) {
        question.ShowCanvas(
            true, "", "", "", [&] { answers += "yes "; }, no);
    };
    // The first "no" asks again from inside its own action, while the way out has just begun to
    // play.
    ask([&] {
        answers += "no ";
        ask([&] { answers += "no again "; });
    });
    question.OnClickNoButton();
    // Half a second is enough for the way out to finish. The question is still there because
    // showing it switched the object off and on, which ended that animation.
    scene.Run(0.5f);
    EXPECT_TRUE(FullscreenYesNoCanvas::IsShow());
    // The first of these three taps runs "no again" and empties both actions. The other two find
    // nothing to run, so neither a second "no again" nor a "yes" is added.
    question.OnClickNoButton();
    question.OnClickNoButton();
    question.OnClickYesButton();
    scene.Run(0.5f);
    EXPECT_FALSE(FullscreenYesNoCanvas::IsShow());
    EXPECT_EQ(answers, "no no again ");
}

TEST_F(DialogsTest, AToastGoesByItselfWhileTheGameIsPaused) {
    ToastCanvas& toast = ToastCanvas::instance();
    // With a scale of 0 scaled time stands still, so a toast that counted it would never go.
    Time::SetScale(0);
    toast.ShowToast("First", 2, 0.8f);
    scene.Run(1);
    toast.ShowToast("Second", 2, 0.8f);
    // This is 2.5 s after the first toast, which would be gone by now. The second has 0.5 s left,
    // and the fade of twice the seconds left gives 1, cut to the 0.8 asked for.
    scene.Run(1.5f);
    EXPECT_EQ(TestScene::TextOf("ToastCanvas/Toast/Message"), "Second");
    EXPECT_FLOAT_EQ(toast.canvasGroup->alpha, 0.8f);
    // Now 0.2 s are left, and 2 * 0.2 is 0.4. The next 0.3 s go past the end and switch it off.
    scene.Run(0.3f);
    EXPECT_NEAR(toast.canvasGroup->alpha, 0.4f, 0.05f);
    scene.Run(0.3f);
    EXPECT_FALSE(toast.object().activeSelf());
}

// "This hero has more damage and HP now" lay on the question that came next.
TEST_F(DialogsTest, AToastMakesRoomForWhatOpensAfterIt) {
    TestScene::Find("TitleCanvas")->SetActive(false);
    ToastCanvas::instance().ShowToast(GetString("GameUI_TrainingDone"), 5);
    scene.Frames(2);
    UIInstanceManager::instance().ShowCanvasAsync("ChapterCanvas", [] {});
    scene.Run(1);
    // The toast was given 5 s and must still be up here, or the empty list below would prove
    // nothing.
    EXPECT_TRUE(TestScene::IsShown("ToastCanvas"));
    EXPECT_EQ(HalfHiddenTexts(), std::vector<std::string>());
}

TEST_F(DialogsTest, ABubbleGoesWithTheNextTapAndWithItsScreen) {
    const auto explained = [] { return TestScene::TextOf("TooltipCanvas/LeftBottom/Box/Message"); };
    scene.Click("LobbyCanvas/Top/Wallet/Pearls");
    EXPECT_EQ(explained(), GetString("GameUI_DiamondDesc") + '\n' + GetString("GameUI_PearlsEarned"));
    scene.Click("LobbyCanvas/Top/Wallet/Gold");
    EXPECT_EQ(explained(), GetString("GameUI_GoldDesc")) << "the tap that asks for another one does not close it";
    scene.Click("LobbyCanvas/Top/Wallet/Gold");
    EXPECT_EQ(explained(), "");

    // Opened once more, so that there is a bubble to lose when its screen is switched off.
    // Switching the screen on again must not bring it back.
    scene.Click("LobbyCanvas/Top/Wallet/Gold");
    const Ref<SceneObject> screen = TooltipCanvas::instance().object().parent();
    screen->SetActive(false);
    screen->SetActive(true);
    EXPECT_EQ(explained(), "");
}

/// A screen that cannot be loaded must not leave the spinner over everything.
TEST_F(DialogsTest, TheSpinnerGoesWhateverBecomesOfAScreen) {
    std::string order;
    UIInstanceManager& screens = UIInstanceManager::instance();
    screens.ShowCanvasAsync("SelectLanguageCanvas", [&] { order += "older "; });
    screens.ShowCanvasAsync(
        "SelectLanguageCanvas", [&] { order += "newer "; }, false);
    // This load fails. It must leave one error, never run its action and not keep the spinner that
    // the other two loads share with it.
    screens.ShowCanvasAsync("NoSuchCanvas", [&] { order += "never "; });
    EXPECT_TRUE(DelayedLoadingCanvas::IsShow());
    scene.Frames(3);
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    EXPECT_FALSE(DelayedLoadingCanvas::IsShow());
    EXPECT_EQ(order, "newer older ");
    DelayedLoadingCanvas::Show(true);
    scene.Press(eKey::Escape);
    EXPECT_TRUE(TestScene::IsShown("SelectLanguageCanvas")) << "the back key waits like a finger";
    DelayedLoadingCanvas::Show(false);
    // The screen is loaded by now, so the action runs before the call returns: no frame passes
    // until the check.
    screens.ShowCanvasAsync("SelectLanguageCanvas", [&] { order += "at once"; });
    EXPECT_EQ(order, "newer older at once");
}

TEST_F(DialogsTest, TheWalletIsThereAsLongAsSomebodyWantsIt) {
    const auto show = [](bool wanted) { CurrencySmallInfoCanvas::Show(wanted); };
    // Wishes are counted. These two cancel out, and the load that they began must not show the
    // wallet afterwards. Below, two wishes less one leave one, and it stays.
    show(true), show(false);  // all have let go before it was loaded
    scene.Frames(3);
    EXPECT_FALSE(CurrencySmallInfoCanvas::IsShow());
    show(true), show(true), show(false);
    scene.Run(1);
    EXPECT_TRUE(CurrencySmallInfoCanvas::IsShow());
    show(false);
    scene.Frames(3);
    EXPECT_TRUE(CurrencySmallInfoCanvas::IsShow()) << "it slides away";
    // The wish comes while the wallet slides out. A slide that went on regardless would have
    // switched it off within the second that follows.
    show(true);
    scene.Run(1);
    EXPECT_TRUE(CurrencySmallInfoCanvas::IsShow()) << "unless it is wanted again meanwhile";
    show(false);
    scene.Run(1);
    EXPECT_FALSE(CurrencySmallInfoCanvas::IsShow());
}

TEST_F(DialogsTest, APriceShowsWhetherItCanBePaid) {
    UIInstanceManager::instance().ShowCanvasAsync("ConfirmSpendCanvas");
    scene.Frames(3);
    CurrencyData::instance().gold = 1200;
    int paid = 0;
    ConfirmSpendCanvas& dialog = ConfirmSpendCanvas::instance();
    // 1500 asked and 1200 owned leave 300 short. The button can still be clicked, and its action
    // runs.
    dialog.ShowCanvas(true, "Title", "Pay?", "Pay", CurrencyData::Gold, 1500, true, [&] { ++paid; });
    EXPECT_EQ(TestScene::TextOf("ConfirmSpendCanvas/Panel/Pay/Plate/Price"), "1,500");
    EXPECT_EQ(TestScene::TextOf("ConfirmSpendCanvas/Panel/Pay/Short"), "300 short");
    EXPECT_FALSE(TestScene::IsShown("ConfirmSpendCanvas/Panel/Pay/Plate/Pearl"));
    scene.Frames(3);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    EXPECT_EQ(paid, 1) << "the action decides what happens";
    // A price of exactly what is owned can be paid, so nothing is short.
    dialog.ShowCanvas(true, "Title", "Pay?", "Pay", CurrencyData::Gold, 1200);
    EXPECT_FALSE(TestScene::IsShown("ConfirmSpendCanvas/Panel/Pay/Short"));
    scene.Press(eKey::Escape);
    EXPECT_FALSE(dialog.object().activeSelf());
    // The wallet was shown along with the dialog and needs this time to slide away after it.
    scene.Run(1);
    EXPECT_FALSE(CurrencySmallInfoCanvas::IsShow());
}

TEST_F(DialogsTest, ABadgeHangsOnAButtonUntilItsScreenCloses) {
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    const Ref<SceneObject> holder = SceneObject::Create("Holder", screen.Get());
    AlarmObject::Show(holder);
    // Showing a badge twice on the same holder must not hang up a second one.
    AlarmObject::Show(holder);
    ASSERT_EQ(holder->children().size(), 1u);
    SceneObject* badge = holder->children()[0];
    // Closing the screen takes an ordinary badge away for good: it stays off when the screen comes
    // back.
    screen->SetActive(false);
    screen->SetActive(true);
    EXPECT_FALSE(badge->activeSelf());
    AlarmObject::Show(holder, true, true);
    EXPECT_EQ(holder->children()[0], badge) << "it comes from the pool";
    screen->SetActive(false);
    screen->SetActive(true);
    EXPECT_TRUE(badge->activeSelf()) << "this one was to stay";
    // Hiding it by hand works for a badge that outlives its screen, too.
    AlarmObject::Hide(holder);
    EXPECT_FALSE(badge->activeSelf());
}

TEST_F(DialogsTest, EachFlashGoesAgain) {
    const auto light = [] {
        const FlashCanvas& flash = FlashCanvas::instance();
        // A flash that is over has switched its object off and counts as dark, whatever its alpha
        // is.
        return flash.object().activeSelf() ? flash.light->alpha : 0;
    };
    FlashCanvas::Flash(0.6f, 0.5f);
    // It rises for 0.2 s, the default, and has fallen for 0.1 s of 0.5 s. Easing out leaves 0.64
    // of 0.6, about 0.38.
    scene.Run(0.3f);
    EXPECT_GT(light(), 0.3f);
    FlashCanvas::Flash(1, 0.2f);
    // The second rises from there to 1 in 0.2 s and is nearly at its top. Were the first still
    // running, it would pull the light down meanwhile.
    scene.Run(0.19f);
    EXPECT_GT(light(), 0.8f) << "the second takes the place of the first";
    scene.Run(0.4f);
    EXPECT_EQ(light(), 0);
}
