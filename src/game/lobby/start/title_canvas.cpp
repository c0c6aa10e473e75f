#include "game/lobby/start/title_canvas.h"

#include "engine/core/routine.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/start/download_manager.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/main_scene_builder.h"

void TitleCanvas::Describe(Fields& fields) {
    using T = TitleCanvas;
    fields.Add<&T::maskObject, &T::unmaskMoveTweenAnimation, &T::titleFadeTweenAnimation, &T::titleObject,
               &T::logoObject, &T::lineText, &T::OnCompleteBlackScreenFade, &T::OnClickMaskButton>();
}

void TitleCanvas::OnEnabled() {
    CurrentScene::instance().title = true;
    const int lit = PlayerData::instance().highestPlayChapter - 1;  // the last chapter that has been won
    const ChapterTableData* chapter = TableDataManager::instance().FindChapterTableData(lit);
    SetLocalizedText(lineText, chapter ? GetString("SystemUI_TitleLit", GetString(chapter->nameId)) : "");
}

void TitleCanvas::OnDisabled() {
    if (CurrentScene::Exists()) CurrentScene::instance().title = false;
}

void TitleCanvas::ShowTitle() {
    unmaskMoveTweenAnimation->Play();
}

void TitleCanvas::OnCompleteBlackScreenFade() {
    if (!maskObject->activeSelf()) return;  // the player was faster
    maskObject->SetActive(false);
    OnFadeOut();
}

void TitleCanvas::OnClickMaskButton() {
    maskObject->SetActive(false);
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
    if (std::exchange(_fade, true)) return;
    titleFadeTweenAnimation->Play();
    if (EventManager::instance().IsStandbyClientEvent(EventManager::NewChapter) &&
        !PlayerData::instance().lobbyDownloadState)
        Scheduler::After(0.7f, Bind([] { EventManager::instance().OnCompleteLobbyEvent(); }));
}

void TitleCanvas::FadeIfShown() {
    if (IsShown()) instance().FadeTitle();
}

void TitleCanvas::OnUpdate() {
    if (titleObject->activeSelf() || logoObject->activeSelf()) return;
    object().SetActive(false);
    if (MainSceneBuilder::Exists()) MainSceneBuilder::instance().OnFinishTitleCanvas();
}
