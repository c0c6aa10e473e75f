/*
 * Plays the start of the game through in a test scene, from the first login to a finished lobby or
 * tutorial, and again with a back end that fails on demand. A typical test prepares settings or
 * disturbances, lets the scene run until it is built or a dialog speaks, clicks the dialog away
 * and looks at the account data. Scene::Load() starts the build anew, while PlayerData's
 * ResetData() before it makes the start log in again.
 */
#include "data/json.h"
#include "data/utc_time.h"
#include "engine/core/settings.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "game/account/auth_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs_testing.h"
#include "game/basics/option_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/start/title_canvas.h"
#include "game/test_scene_testing.h"

namespace {

bool IsLobby() {
    return CurrentScene::IsInLobby();
}

}  // namespace

TEST(StartUp, ANewPlayerLearnsToWalkFirstAndThenHasALobby) {
    TestScene scene("");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().newlyCreated);
    EXPECT_TRUE(CurrentScene::instance().buildTutorialScene);
    EXPECT_EQ(AuthManager::GetLastLoginType(), AuthManager::Guest);

    // The same account, loaded a second time: now the lobby is built instead of the tutorial, and
    // without the title.
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(IsLobby());
    EXPECT_FALSE(TestScene::IsShown("TitleCanvas")) << "as if the game had begun anew";

    PlayerData::instance().ResetData();  // as after a new start of the program
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(IsLobby());
    // Three builds, but two logins: the load in between kept the player data and so needed none.
    EXPECT_EQ(scene.CountCalls("LoginWithCustomID"), 2);
}

TEST(StartUp, TheLampOfTheTitleHidesNoWord) {
    TestScene scene("loft");
    const std::string lamp = "TitleCanvas/Name/Lamp", title = "TitleCanvas/Name/Title";
    TitleCanvas::instance().OnClickMaskButton();
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(lamp); }, 5));
    const Vec2 middle = Hand::PixelOf(*TestScene::Find(lamp));
    for (const std::string& words : {title, title + "/Why"}) {
        const Rect& rect = TestScene::Find(words)->Need<Rect>();
        // Measured in the rectangle's own coordinates, from its centre to the middle of the lamp.
        // More than half the height means that this middle lies above or below the words: for a
        // rectangle 40 high, more than 20 away.
        const Vec2 away = glm::abs(rect.FromScreen(middle) - rect.area().center());
        EXPECT_GT(away.y, rect.height() * 0.5f) << words;
    }
}

TEST(StartUp, ASceneLoadedAnewNeedsNoLogin) {
    TestScene scene;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(IsLobby());
    EXPECT_EQ(scene.CountCalls("LoginWithCustomID"), 1);
}

/// Whatever goes wrong, the player reads why and can go on.
TEST(StartUp, AFailedLoginSaysSoAndTriesAgain) {
    TestScene scene("");
    // Has to be set before the scene runs, so that the first login meets it.
    scene.backend->Disturb("LoginWithCustomID", {Backend::Disturbance::eKind::Error});
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().loginned);
}

/// Two reads fail, one of them when the player has already agreed to start over.
TEST(StartUp, WhatComesLateOfAFailedLoginCountsForNothing) {
    TestScene scene;
    using enum Backend::Disturbance::eKind;
    scene.backend->Disturb("GetObjects", {Error});
    // This failure comes three frames late, so it can arrive when the new start is already under
    // way.
    scene.backend->Disturb("GetObjects", {.kind = Error, .delayFrames = 3});
    scene.Kill();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    // Two reads have failed, yet one error is logged and no second dialog stands over the lobby:
    // the late answer belongs to a login that has been given up.
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    EXPECT_FALSE(Dialogs::Tell());
    EXPECT_TRUE(IsLobby());
}

/// Its content was still being checked.
TEST(StartUp, ALoginThatWasGivenUpDoesNotGoOn) {
    TestScene scene("loft");
    // Each round lets the start run one frame longer before it is cut off, from 1 to 9 frames, so
    // that the cut falls on a different step of the login. After each cut the next build must
    // still come to its end.
    for (int frames = 1; frames < 10; ++frames) {
        scene.Kill();
        scene.Frames(frames);
        PlayerData::instance().ResetData();
        Scene::Load();
        EXPECT_TRUE(scene.RunUntilBuilt()) << frames;
    }
}

TEST(StartUp, AGuestWhoseAccountIsGoneGetsANewOne) {
    TestScene scene("");
    // The settings speak of an earlier guest login, so the start tries to go on as a guest. After
    // the dialog a new account has to be there.
    Settings::Set("_account_last_type", int(AuthManager::Guest));
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    Log::TakeErrors();
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().newlyCreated);
}

/// Even while the player waits for an answer.
TEST(StartUp, AFullDiskIsCalledSo) {
    TestScene scene;
    // The error code decides the message: this one must lead to the text about the store, not to a
    // general one.
    scene.backend->Disturb("PurchaseItem", {.kind = Backend::Disturbance::eKind::Error, .errorCode = kStoreRefused});
    PlayFabApiManager::instance().RequestRefillEnergy(10, 5, {});
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }, 2));
    EXPECT_EQ(scene.TextOf("OkCanvas/Panel/Message"), GetString("SystemUI_StoreRefused"));
    scene.Click("OkCanvas/Panel/Yes");
    EXPECT_TRUE(scene.RunUntilBuilt());
}

/// Left behind by an older version, or by a hand in the file.
TEST(StartUp, SpeaksTheLanguageOfTheDeviceWhenTheChosenOneIsGone) {
    TestScene scene("");
    Settings::Set("_option_system_language_key", 1);
    // No language has this code. The build must end with a language for which the table has a row.
    Settings::Set("_option_language_key", std::string("XYZ"));
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(UIString::instance().FindLanguageTableData(OptionManager::instance().language));
}

TEST(StartUp, LeadsNobodyWhereSomebodyElseWasAdvisedToGo) {
    TestScene scene;
    bool led = false;
    NextScene::instance().firstStep = [&] { led = true; };
    // Stands before the loop, so the two rounds differ: the first start has to log in anew, the
    // second is a mere reload. In neither may firstStep be called.
    PlayerData::instance().ResetData();
    for (int start = 0; start < 2; ++start) {
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        // The scene goes on for a while after the build, since a step could also be led later than
        // that.
        scene.Run(1);
        EXPECT_FALSE(led) << start;
    }
}

/// The energy may have become full before the player has done anything.
TEST(StartUp, KeepsTheReminderOfTheLastStart) {
    TestScene scene("");
    // Due a little after now, so the first three frames meet a reminder whose time has not come.
    // The loop below then waits for that time, and one more frame lets the game notice it.
    const Json reminder = Json::Object({{"id", 10001}, {"title", "Full"}, {"time", UtcNow() + 300}});
    Settings::Set("notifications", Json::Array({reminder}).Dump());
    scene.Frames(3);
    while (UtcNow() < reminder["time"].ToInt64()) scene.Frames(1);
    scene.Frames(1);
    EXPECT_EQ(Settings::GetText("notifications"), "[]") << "it has been shown";
}
