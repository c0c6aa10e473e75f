/*
 * Measures what content is missing, asks the player, downloads it under a moving bar and then
 * starts the game over. Both ways in end in Download: the login check uses the loading canvas, the
 * lobby a screen of its own, and each hands over a Progress with the bar, the text and the step
 * that follows. CheckLobbyDownload has to come before ShowLobbyDownloadInfo, which shows the size
 * left in PlayerData.
 */
#include "game/lobby/start/download_manager.h"

#include "data/text_format.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/account/terms_confirm_canvas.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/terms_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/setting_canvas.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/lobby_download_canvas.h"

namespace {

/// All labels under which content is downloaded.
const std::vector<std::string> kLabels = {"StringTable", "_ess",  "_map",  "_spawnFlag", "_power",
                                          "_env",        "_char", "_ui",   "_eventUi",   "_bossPreview",
                                          "_equip",      "_wing", "_sound"};

// The limit is a tenth of a megabyte: 104857 bytes still read as 102.4KB, 104858 as 0.1MB.
bool IsMegabytes(std::int64_t bytes) {
    return bytes > 104857;
}

/// In the unit that suits the whole.
float InUnit(std::int64_t bytes, std::int64_t whole) {
    // The whole picks the unit for both numbers, so 524288 of 2097152 bytes gives 0.5 beside 2MB,
    // not 512.
    return float(bytes) / (IsMegabytes(whole) ? 1048576.f : 1024.f);
}

/// Never nothing: "0KB" would not need the question.
std::string SizeText(std::int64_t bytes) {
    bytes = std::max<std::int64_t>(bytes, 1024);
    return FormatText(IsMegabytes(bytes) ? "{0:0.#}MB" : "{0:0.#}KB", {InUnit(bytes, bytes)});
}

/// Runs the action when the player has read it.
void Tell(const std::string& text, Action ok, int sortOrder = -1) {
    OkCanvas::instance().ShowCanvas(true, GetString("SystemUI_Info"), text, std::move(ok), sortOrder, true);
}

template <class Screen>
void Hide() {
    if (Screen::Exists()) Screen::instance().object().SetActive(false);
}

}  // namespace

void DownloadManager::CheckDownloadProcess(Action login) {
    Run(CheckDownload(this, std::move(login)));
}

// The manager and the login step are parameters of a static routine, so its frame keeps them
// across the wait.
Routine DownloadManager::CheckDownload(Ref<DownloadManager> self, Action login) {
    auto size = Content::DownloadSize(kLabels);
    co_await size;
    Log::Info("Total Download Size = {}", size.bytes() / 1024);
    // When something is missing, login is not called on this path: the download ends in StartOver,
    // which loads the scene afresh.
    if (size.bytes() == 0) {
        login();
        co_return;
    }
    Tell(GetString("SystemUI_ForceDownloadBeginning", SizeText(size.bytes())), self->Bind([self] {
        LoadingCanvas& loading = LoadingCanvas::instance();
        // Keeps LoadingCanvas::OnUpdate from running the bar towards its own target while Download
        // sets it.
        loading.skipProgressAnimation = true;
        loading.progressText->object().SetActive(true);
        self->Run(Download(self, {loading.progressImage, loading.progressText, &StartOver}));
    }),
         100);
}

Routine DownloadManager::Download(Ref<DownloadManager> self, Progress progress) {
    auto clear = Content::ClearCache(kLabels);  // copies of older versions
    co_await clear;
    // The screen stays awake until the loop below has ended; OnDestroyed lets it sleep again if
    // the scene goes in between.
    Device::SetScreenMaySleep(false);
    auto download = Content::Download(kLabels);
    while (!download.IsDone()) {
        co_await RealSeconds(0.1f);
        progress.bar->SetFillAmount(download.progress());
        progress.text->text =
            FormatText("{0:0.#} / {1}", {InUnit(download.bytesDone(), download.bytes()), SizeText(download.bytes())});
    }
    Device::SetScreenMaySleep(true);
    if (download.Succeeded()) {
        progress.done();
        co_return;
    }
    Log::Error("Download failed with reason: {}", download.error());
    // Trying again runs the whole routine anew, cache clearing included, with a copy of the same
    // Progress.
    Tell(
        GetString("SystemUI_DownloadFailed"), [self, progress] { self->Run(Download(self, progress)); }, 100);
}

void DownloadManager::StartOver() {
    UIString::instance().SetCurrentRegion("");  // texts are read anew
    // Left set, it would make the loading canvas offer the download again in the next scene.
    PlayerData::instance().lobbyDownloadState = false;
    Scene::Load();
}

void DownloadManager::OnDestroyed() {
    Device::SetScreenMaySleep(true);  // a restart has ended the download
}

void DownloadManager::CheckLobbyDownloadState() {
    Run(CheckLobbyDownload());
}

Routine DownloadManager::CheckLobbyDownload() {
    auto size = Content::DownloadSize(kLabels);
    co_await size;
    PlayerData& player = PlayerData::instance();
    // PlayerData carries the answer into the next scene, where LoadingCanvas reads it once its
    // background has faded.
    player.lobbyDownloadState = size.bytes() > 0;
    player.lobbyDownloadSize = size.bytes();
    // Nothing to download: consent is asked for at the next lobby instead of after the download.
    if (size.bytes() == 0 && OptionManager::instance().language == "KOR") player.checkRestartScene = true;
}

void DownloadManager::ShowLobbyDownloadInfo() {
    Tell(GetString("SystemUI_ForceDownload", SizeText(PlayerData::instance().lobbyDownloadSize)), Bind([this] {
             // The download waits for the canvas, since StartLobbyDownload takes the bar and the
             // text from it.
             UIInstanceManager::instance().ShowCanvasAsync("LobbyDownloadCanvas",
                                                           Bind([this] { StartLobbyDownload(); }));
         }));
}

void DownloadManager::StartLobbyDownload() {
    const LobbyDownloadCanvas& screen = LobbyDownloadCanvas::instance();
    Run(Download(this, {screen.progressImage, screen.progressText, &OnLobbyDownloadComplete}));
}

void DownloadManager::OnLobbyDownloadComplete() {
    Hide<LobbyDownloadCanvas>();
    Hide<SettingCanvas>();
    Hide<TermsCanvas>();
    // For a Korean player without consent, StartOver is put off until the consent canvas calls it.
    if (OptionManager::instance().language != "KOR" || PlayerData::instance().termsConfirmed)
        return Tell(GetString("SystemUI_LobbyDownloadComplete"), &StartOver);
    UIInstanceManager::instance().ShowCanvasAsync("TermsConfirmCanvas",
                                                  [] { TermsConfirmCanvas::instance().ShowCanvas(&StartOver); });
}
