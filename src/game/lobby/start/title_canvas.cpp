/*
 * Runs the title over the lobby: it uncovers the picture, lets the player in and takes itself
 * away. The end of the uncovering or an earlier touch leads to OnFadeOut, which shows the download
 * or enters the lobby. FadeTitle later starts the tween that switches title and logo off; OnUpdate
 * waits for that, closes the canvas and tells MainSceneBuilder.
 */
#include "game/lobby/start/title_canvas.h"

#include "engine/core/routine.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/event_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/start/download_manager.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/main_scene_builder.h"

namespace {

/// How far the light has come, and which place waits for it. Empty for newcomers.
std::string TellNextLight() {
    // The highest chapter played counts as still dark, the one before it as lit: with 4 here,
    // chapter 3 is lit and 4 waits.
    const int next = PlayerData::instance().highestPlayChapter;
    const ChapterTableData* lit = TableDataManager::instance().FindChapterTableData(next - 1);
    const ChapterTableData* dark = TableDataManager::instance().FindChapterTableData(next);
    if (next < 2 || !lit || !dark) return "";
    // Open Water comes before the chapters: a win there is told first, then the furthest lamp, and
    // the two chapter names only when there is neither.
    if (OpenWater::Wins() > 0) return GetString("GameUI_OpenWaterLit");
    if (const int lamps = OpenWater::Furthest(); lamps > 0)
        return GetString("SystemUI_TitleOpenWater", lamps, OpenWater::LastLamp());
    return GetString("SystemUI_TitleLit", GetString(lit->nameId), GetString(dark->nameId));
}

}  // namespace

void TitleCanvas::Describe(Fields& fields) {
    using T = TitleCanvas;
    fields.Add<&T::maskObject, &T::unmaskMoveTweenAnimation, &T::titleFadeTweenAnimation, &T::titleObject,
               &T::logoObject, &T::lineText, &T::OnCompleteBlackScreenFade, &T::OnClickMaskButton>();
}

void TitleCanvas::OnEnabled() {
    CurrentScene::instance().title = true;
    SetLocalizedText(lineText, TellNextLight());
    // Hides the parent as well, so that no empty plate stays behind when there is nothing to tell.
    lineText->object().parent()->SetActive(!lineText->text.empty());
}

void TitleCanvas::OnDisabled() {
    if (CurrentScene::Exists()) CurrentScene::instance().title = false;
}

void TitleCanvas::ShowTitle() {
    unmaskMoveTweenAnimation->Play();
}

void TitleCanvas::OnCompleteBlackScreenFade() {
    // A touch has already hidden the mask and called OnFadeOut, which must not run a second time.
    if (!maskObject->activeSelf()) return;  // the player was faster
    maskObject->SetActive(false);
    OnFadeOut();
}

void TitleCanvas::OnClickMaskButton() {
    maskObject->SetActive(false);
    // Comes late, so the fade may have begun meanwhile. A logo switched on after the fade has
    // ended would also keep OnUpdate from closing the canvas.
    Scheduler::After(1, Bind([this] {
                         if (!_fade) logoObject->SetActive(true);  // else it would stay alone
                     }));
    OnFadeOut();
}

void TitleCanvas::OnFadeOut() {
    if (PlayerData::instance().lobbyDownloadState)
        DownloadManager::instance().ShowLobbyDownloadInfo();
    else
        LoadingCanvas::instance().OnEnterLobby();
}

void TitleCanvas::FadeTitle() {
    // Sets the flag and returns its old value in one step, so a second call neither restarts the
    // tween nor completes the event again.
    if (std::exchange(_fade, true)) return;
    titleFadeTweenAnimation->Play();
    // The event of a new chapter is completed from here only when no unseen hero and no download
    // is pending, and a little later, while the title fades.
    if (EventManager::instance().IsStandbyClientEvent(EventManager::NewChapter) && UnseenHeroes::List().empty() &&
        !PlayerData::instance().lobbyDownloadState)
        Scheduler::After(0.7f, Bind([] { EventManager::instance().OnCompleteLobbyEvent(); }));
}

void TitleCanvas::FadeIfShown() {
    if (IsShown()) instance().FadeTitle();
}

void TitleCanvas::OnUpdate() {
    // Asked anew in each update until both are off; the tween switches them off at its end.
    if (titleObject->activeSelf() || logoObject->activeSelf()) return;
    object().SetActive(false);
    if (MainSceneBuilder::Exists()) MainSceneBuilder::instance().OnFinishTitleCanvas();
}
