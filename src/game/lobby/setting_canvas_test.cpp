/*
 * Drives the settings screen in a running scene and checks what its switches, slider and buttons
 * leave behind: stored keys, the frame rate, pending reminders, texts and the screens that follow.
 * A test prepares the account and option singletons, opens a screen, acts by click, key or direct
 * call, and reads the result. Screens open over time, so the scene has to run between opening one
 * and touching it. Two tests go further and wait for the scene to be built anew, after a change of
 * language and after a restart.
 */
#include "game/lobby/setting_canvas.h"

#include "data/utc_time.h"
#include "engine/device/notifications.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/slider.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"

namespace {

// GoogleTest makes a new fixture object for each test, so each one starts with a TestScene of its
// own.
class SettingsTest : public testing::Test {
public:
    // ShowCanvasAsync returns before the screen stands, and the 0.3 seconds that follow give it
    // the time to appear.
    void Open(const std::string& screen) {
        UIInstanceManager::instance().ShowCanvasAsync(screen);
        scene.Run(0.3f);
    }
    TestScene scene;
};

}  // namespace

TEST_F(SettingsTest, OptionsWorkAndAreKeptAtOnce) {
    Open("SettingCanvas");
    EXPECT_EQ(Time::targetFrameRate(), 55);
    // The slider holds a step and not a rate: step 2 shows "40" and sets 40 frames, while the
    // stored key keeps the 2.
    SettingCanvas::instance().frameRateSlider->SetValue(2);
    EXPECT_EQ(TestScene::TextOf("SettingCanvas/Panel/Frames/Value"), "40");
    EXPECT_EQ(Time::targetFrameRate(), 40);
    scene.Click("SettingCanvas/Panel/LockIcon/Switch");
    // Read while the screen is still open, so saving may not wait until it closes.
    EXPECT_EQ(Settings::GetInt("_option_frame_key"), 2);
    EXPECT_EQ(Settings::GetInt("_option_lock_icon_key"), 1);
    EXPECT_EQ(Settings::GetInt("_option_double_tab_key"), 1);
    scene.Press(eKey::Escape);
    EXPECT_FALSE(TestScene::IsShown("SettingCanvas"));
}

/// The switch tells its state when the screen opens; that alone must not send or cancel anything.
TEST_F(SettingsTest, OnlyATouchChangesTheOilReminder) {
    // The oil is spent before the alarm is switched on. The other way round a reminder would be
    // pending already, as in the language test below.
    ASSERT_TRUE(CurrencyData::instance().UseEnergy(CurrencyData::instance().energy));
    OptionManager::instance().energyAlarm = 1;
    Open("SettingCanvas");
    EXPECT_TRUE(Notifications::pending().empty());
    scene.Click("SettingCanvas/Panel/OilReminder/Switch");
    EXPECT_EQ(OptionManager::instance().energyAlarm, 0);
    // The handler takes the new state and does not toggle: 1 queues one reminder, 0 withdraws it.
    SettingCanvas::instance().OnSwitchEnergyAlarm(1);
    ASSERT_EQ(Notifications::pending().size(), 1u);
    EXPECT_EQ(Notifications::pending()[0].id, CurrencyData::EnergyNotificationId);
    SettingCanvas::instance().OnSwitchEnergyAlarm(0);
    EXPECT_TRUE(Notifications::pending().empty());
}

TEST_F(SettingsTest, AnotherLanguageIsThereWithoutANewLogin) {
    scene.now = UtcNow();  // reminders come by the clock of the machine
    OptionManager::instance().energyAlarm = 1;
    ASSERT_TRUE(CurrencyData::instance().UseEnergy(CurrencyData::instance().energy));
    // A copy of the title in the old language, to compare with after the change. at() throws if
    // nothing is pending, so the test cannot go on without a reminder.
    const std::string reminder = Notifications::pending().at(0).title;
    Open("SettingCanvas");
    scene.Click("SettingCanvas/Panel/Language");
    scene.Run(0.3f);
    scene.Click("SelectLanguageCanvas/Panel/List/Content/Language");  // English is chosen and does not react
    EXPECT_FALSE(TestScene::IsShown("YesNoCanvas"));
    SceneObject* list = TestScene::Find("SelectLanguageCanvas/Panel/List/Content");
    ASSERT_EQ(list->children().size(), 2u);
    list->children()[1]->Get<Button>()->Click();
    scene.Run(0.3f);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(GetString("SettingUI_Title"), "설정");
    EXPECT_EQ(Settings::GetText("_option_language_key"), "KOR");
    // The one login is that of the first start; a second would mean that the change went through
    // the account again.
    EXPECT_EQ(scene.CountCalls("LoginWithCustomID"), 1);
    scene.Run(1);
    // Still a single one: the reminder in the new language has to replace the old one, not join
    // it.
    ASSERT_EQ(Notifications::pending().size(), 1u);
    EXPECT_NE(Notifications::pending()[0].title, reminder);
}

TEST_F(SettingsTest, LegalTextsLeadBackToTheSettings) {
    Open("SettingCanvas");
    scene.Click("SettingCanvas/Panel/Terms");
    scene.Run(0.3f);
    EXPECT_FALSE(TestScene::IsShown("SettingCanvas"));
    const std::string first = TestScene::TextOf("TermsCanvas/Panel/List/Content/Words");
    EXPECT_NE(first.find("1. What this is"), std::string::npos) << first;
    scene.Click("TermsCanvas/Panel/Pages/Right");
    EXPECT_EQ(TestScene::TextOf("TermsCanvas/Panel/Pages/Number"), "2");
    EXPECT_NE(TestScene::TextOf("TermsCanvas/Panel/List/Content/Words"), first);
    scene.Click("TermsCanvas/Panel/Back");
    EXPECT_TRUE(TestScene::IsShown("SettingCanvas"));
    // No frame runs after the click on Back, so the settings must be opaque at once and may not
    // fade in.
    EXPECT_EQ(TestScene::Find("SettingCanvas")->Get<CanvasGroup>()->alpha, 1) << "the scene flashes up between them";
}

/// Only players with Korean texts are asked, and only once.
TEST_F(SettingsTest, ConsentIsAskedForInTheLobby) {
    OptionManager::instance().language = "KOR";
    PlayerData::instance().termsConfirmed = false;
    // ASSERT_TRUE leaves only this lambda when it fails, and it compiles here because the lambda
    // returns nothing.
    const auto startAgain = [&] {
        PlayerData::instance().checkRestartScene = true;
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        scene.Run(0.3f);
    };
    startAgain();
    scene.Press(eKey::Escape);  // whoever does not want to may only leave the game
    scene.Run(1);
    scene.Press(eKey::Escape);
    scene.Run(1);
    ASSERT_TRUE(TestScene::IsShown("TermsConfirmCanvas"));
    scene.Click("TermsConfirmCanvas/Panel/Agree");
    EXPECT_FALSE(TestScene::IsShown("TermsConfirmCanvas"));
    // Only checkRestartScene is set again, so termsConfirmed is still what the click on Agree has
    // made of it.
    startAgain();
    EXPECT_FALSE(TestScene::IsShown("TermsConfirmCanvas"));
}
