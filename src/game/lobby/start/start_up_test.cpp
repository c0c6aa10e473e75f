#include "game/account/auth_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs_testing.h"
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

    PlayerData::instance().ResetData();  // as after a new start of the program
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(IsLobby());
    EXPECT_EQ(scene.CountCalls("LoginWithCustomID"), 2);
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
    scene.backend->Disturb("LoginWithCustomID", {Backend::Disturbance::eKind::Error});
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().loginned);
}

TEST(StartUp, AGuestWhoseAccountIsGoneGetsANewOne) {
    TestScene scene("");
    Settings::Set("_account_last_type", int(AuthManager::Guest));
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    Log::TakeErrors();
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().newlyCreated);
}
