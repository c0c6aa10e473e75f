/*
 * Builds the main scene in steps: texts, tables, login, stage. Build awaits one step before it
 * starts the next and ends early when there are no tables. OnLateUpdate watches from outside: it
 * has an error handled when the build ended while mainSceneBuilding still holds, and it counts
 * down the last frames before the loading cover may fade. What was loaded is let go when the scene
 * is destroyed.
 */
#include "game/lobby/start/main_scene_builder.h"

#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/device/sign_in.h"
#include "game/account/auth_manager.h"
#include "game/account/client_save_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/mobile_notification_wrapper.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/run/run_outcome.h"

namespace {

const std::vector<std::string> kTables = {"TableDataManager"};

}  // namespace

void MainSceneBuilder::OnCreated() {
    CurrentScene::instance().mainSceneBuilding = true;
    Content::loadsTakeTurns = false;
    LoadingCanvas::instance();  // the light that covers one scene covers the next from its first picture on
}

void MainSceneBuilder::OnStart() {
    // Kept as a member because OnLateUpdate asks it whether the build has ended.
    _build = Run(Build());
}

Routine MainSceneBuilder::Build() {
    LoadingCanvas::instance().SetProgressBarPoint(0.1f, 0, true);
    co_await EndOfFrame();  // it is seen before the work begins
    MobileNotificationWrapper::Start();
    UIString::instance().Initialize(OptionManager::instance().language);
    LoadingCanvas::instance().SetProgressBarPoint(0.3f, 0.3f);

    Routine tables = UpdateTables();
    co_await tables;
    // A failed download leaves no TableDataManager. Build then ends with mainSceneBuilding still
    // set, which makes OnLateUpdate call HandleCommonError.
    if (!TableDataManager::Exists()) co_return;
    Routine login = Login();
    co_await login;
    Routine stage = BuildStage();
    co_await stage;
}

Routine MainSceneBuilder::UpdateTables() {
    auto size = Content::DownloadSize(kTables);
    co_await size;
    if (size.bytes() > 0) {
        Log::Info("TableData Size = {}", size.bytes() / 1024);
        auto clear = Content::ClearCache(kTables);  // copies of older versions
        co_await clear;
        auto download = Content::Download(kTables);
        co_await download;
        if (download.Failed()) co_return;
    }
    SceneObject::Create("TableDataManager")->Add<TableDataManager>();
}

Routine MainSceneBuilder::Login() {
    if (NextScene::instance().buildReturnScrollUsedScene || PlayerData::instance().loginned) co_return;
    // Asked before the request and kept, since the tutorial choice below needs the state from
    // before the login.
    const bool isFirstStart = !AuthManager::IsCachedLastLoginInfo();
    if (isFirstStart)
        AuthManager::instance().RequestCreateGuestAccount();
    else
        AuthManager::instance().LoginWithLastLoginType();
    co_await Until([] { return PlayerData::instance().loginned; });
    CurrentScene::instance().buildTutorialScene = isFirstStart && PlayerData::instance().newlyCreated;
    // False ends the login here. True leads to a second login once the cached game over is gone,
    // so that the player data are filled anew after the reset.
    if (!SettleLateRun()) co_return;
    co_await Until([] { return !ClientSaveData::instance().IsCachedGameOver(); });
    PlayerData::instance().ResetData();
    AuthManager::instance().LoginWithLastLoginType();
    co_await Until([] { return PlayerData::instance().loginned; });
}

void MainSceneBuilder::OnLateUpdate() {
    CurrentScene& scene = CurrentScene::instance();
    if (scene.mainSceneBuilding && _build.IsDone()) PlayFabApiManager::instance().HandleCommonError();
    // Zero means that no countdown is running. Set to 3, it returns at 2 and 1 and passes on the
    // third frame, leaving 0, so what follows happens once per countdown.
    if (_waitUpdateRemainCount == 0 || --_waitUpdateRemainCount > 0) return;
    scene.waitCachingObject = false;
    // The listed effects are left alone until the countdown is over; clearing the list then drops
    // the references.
    for (const Ref<SceneObject>& effect : _listCachingObject) effect->SetActive(false);
    _listCachingObject.clear();
    SoundManager::instance().SetUiVolume(OptionManager::instance().systemVolume());

    // In the lobby the cover starts to fade here, which leads on to the choices in LoadingCanvas.
    if (scene.lobby) LoadingCanvas::instance().FadeOutObject();
    Run(LateInitialize());
    if (scene.lobby) return;
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnExitLobby();
    if (scene.buildTutorialScene && SignIn::HasProvider())
        UIInstanceManager::instance().ShowCanvasAsync("TutorialLinkAccountCanvas");
}

void MainSceneBuilder::OnFinishTitleCanvas() {
    _handleTitleCanvas.Release();
}

void MainSceneBuilder::OnDestroyed() {
    AddressableAssetLoadManager::ReleaseAll();
    _loads.clear();
    _pagesAhead.Release();
}
