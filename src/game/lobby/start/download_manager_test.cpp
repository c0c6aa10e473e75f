/*
 * Plays the download through real files: a temporary folder serves as the server, with a cache
 * beside it, and the tests click through the dialogs as a player would. They cover the download at
 * login with a failure and a retry, the offer in the lobby, the consent that follows it, and
 * broken files.
 */
#include "game/lobby/start/download_manager.h"

#include <fstream>

#include "engine/content/content.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs_testing.h"
#include "game/basics/option_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"

namespace {

/// A veteran at whose next start there are new texts on the server.
class DownloadTest : public testing::Test {
public:
    DownloadTest() {
        std::string name = (std::filesystem::temp_directory_path() / "kestrand-XXXXXX").string();
        // mkdtemp writes the final name over the six X in place, so it needs a string that may be
        // changed.
        folder = ::mkdtemp(name.data());
        file = folder / "server/strings/news.csv";
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << "id,eng\nNews,There is news\n";
        OpenContent();
    }
    ~DownloadTest() {
        // With an error code remove_all reports failure instead of throwing, and an exception
        // leaving a destructor would end the program.
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }

    void OpenContent() const { Content::Open({Content::FindInstalled(), folder / "server", folder / "cache"}); }
    void StartAgain() {
        PlayerData::instance().ResetData();
        Scene::Load();
        scene.Frames(2);
    }

    // Members are built before the constructor's body, so the scene already stands when
    // OpenContent is called. The destructor's body deletes the folder before the scene goes.
    TestScene scene;
    std::filesystem::path folder, file;
};

}  // namespace

TEST_F(DownloadTest, NewContentIsFetchedBeforeTheLobby) {
    StartAgain();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    // The file holds 26 bytes; SizeText raises that to 1024, hence 1KB.
    EXPECT_EQ(TestScene::TextOf("OkCanvas/Panel/Message"), GetString("SystemUI_ForceDownloadBeginning", "1KB"));
    EXPECT_EQ(GetString("News"), "UID:News");
    Log::TakeErrors();
    // The size has been measured by now, so taking the file away makes the download itself fail,
    // not the check before it.
    std::filesystem::rename(file, folder / "away");
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    EXPECT_EQ(TestScene::TextOf("OkCanvas/Panel/Message"), GetString("SystemUI_DownloadFailed"));
    Log::TakeErrors();
    // The file must be back before the click, because the click starts the next attempt.
    std::filesystem::rename(folder / "away", file);
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return GetString("News") == "There is news"; }));
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().loginned);
}

TEST_F(DownloadTest, AfterTheFirstChapterItIsOfferedInTheLobby) {
    DownloadManager::instance().CheckLobbyDownloadState();
    scene.Frames(3);
    EXPECT_TRUE(PlayerData::instance().lobbyDownloadState);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    scene.Click("OkCanvas/Panel/Yes");
    // Both notices use the same OkCanvas, so the text has to tell the end of the download from the
    // offer.
    ASSERT_TRUE(scene.RunUntil(
        [] { return TestScene::TextOf("OkCanvas/Panel/Message") == GetString("SystemUI_LobbyDownloadComplete"); }));
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(GetString("News"), "There is news");
    EXPECT_FALSE(PlayerData::instance().lobbyDownloadState);
    // The scene was loaded again after the download, yet the player stays logged in and no second
    // login is sent.
    EXPECT_EQ(scene.CountCalls("LoginWithCustomID"), 1);
}

/// They have not been asked for it before the first chapter was won.
TEST_F(DownloadTest, KoreansAgreeToTheTermsAfterIt) {
    // Both settings are needed: with another language or consent given, the plain notice would
    // appear instead of the consent canvas.
    OptionManager::instance().language = "KOR";
    PlayerData::instance().termsConfirmed = false;
    DownloadManager::instance().CheckLobbyDownloadState();
    scene.Frames(3);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }));
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TermsConfirmCanvas"); }));
    scene.Run(1);
    scene.Click("TermsConfirmCanvas/Panel/Rows/Terms");
    scene.Run(1);
    scene.Click("TermsCanvas/Panel/Back");
    scene.Click("TermsConfirmCanvas/Panel/Agree");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(PlayerData::instance().termsConfirmed);
    // StartOver clears this, so agreeing has led on to the restart.
    EXPECT_FALSE(PlayerData::instance().lobbyDownloadState);
}

/// What the lobby stands on, and what is only needed at the first gate.
TEST_F(DownloadTest, WhatCannotBeReadIsNoEndlessWait) {
    PlayerData::instance().mainCharacterId = "Actor0201";
    for (const char* broken : {"actors/Actor0201.json", "maps/BattleManager.json"}) {
        const std::filesystem::path onServer = folder / "server" / broken;
        std::filesystem::create_directories(onServer.parent_path());
        std::ofstream(onServer) << "{ broken";
        OpenContent();
        Scene::Load();
        scene.Frames(2);
        EXPECT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); })) << broken;
        EXPECT_FALSE(Log::TakeErrors().empty());
        // Removed so that the second round meets its own broken file alone.
        std::filesystem::remove(onServer);
    }
}
