/*
 * Moves the loading bar while a scene is built and, once the cover has faded, chooses what the
 * player meets first. The objects fade before the background; the end of the second fade leads to
 * the download offer, to OnEnterLobby or to OnReturnToLobby. What takes longer runs as a routine
 * that waits and then checks that the player is still in the lobby. The first step from NextScene
 * and the late report are taken out when read, so that they do not come up again.
 */
#include "game/lobby/start/loading_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/account_news.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/terms_confirm_canvas.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/download_manager.h"
#include "game/lobby/start/passing_by.h"
#include "game/lobby/start/title_canvas.h"
#include "game/run/result/unread_victory.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"

namespace {

/// As when the player leaves the result of a run.
void PresentWhatOpened() {
    if (TitleCanvas::IsShown()) TitleCanvas::instance().object().SetActive(false);
    if (!EventManager::instance().OnExitBattleResult()) EventManager::instance().OnLobby();
}

/// Once he is back from where he was led.
Routine ShowNameLater() {
    Routine quiet = LandingIsQuiet();
    co_await quiet;
    if (CurrentScene::IsInLobby()) EventManager::instance().OnLobby();
}

/// What opens has been seen, and its note read; he reads on as he goes.
Routine WatchAndGoOn(Action firstStep) {
    EventManager::instance().OnLobby();
    // Leaving the lobby ends both waits as well; otherwise the routine would go on waiting for a
    // note the player has walked away from. The first step is then dropped.
    co_await Until([] { return !CurrentScene::IsInLobby() || EventInfoCanvas::IsShown(); });
    co_await Until([] { return !CurrentScene::IsInLobby() || !EventInfoCanvas::IsNew(); });
    if (CurrentScene::IsInLobby()) firstStep();
}

/// That of a new road has a page of its own.
std::string TellOfLastWalk(const ClientSaveData::Found& found) {
    std::string text = GetString("GameUI_ReenterAfterDying");
    // With 50 gold and one tool the text has three lines; with neither it stays at the first.
    if (found.gold > 0) text.append("\n").append(GetString("GameUI_ReenterGold", found.gold));
    if (found.tools == 1) text.append("\n").append(GetString("GameUI_ReenterTool"));
    if (found.tools > 1) text.append("\n").append(GetString("GameUI_ReenterTools", found.tools));
    return text;
}

/// He left the game before he had seen it: first who has joined, then what has opened. Who came with a road asks who
/// walks next, and leads back here.
Routine PresentWhatHeMissed() {
    Routine quiet = LandingIsQuiet();
    co_await quiet;
    if (!CurrentScene::IsInLobby()) co_return;
    const std::vector<std::string> heroes = UnseenHeroes::List();
    // A hero with joinsAtChapter above 0 goes first, wherever he stands in the list. His id must
    // be in the actor table, as the entry is read straight away.
    const auto fromRoad = std::ranges::find_if(heroes, [](const std::string& actorId) {
        return TableDataManager::instance().FindActorTableData(actorId)->joinsAtChapter > 0;
    });
    if (fromRoad != heroes.end()) co_return AccountNews::characterGained(*fromRoad);
    if (!heroes.empty())  // the others on later evenings: nobody tries out four at once
        CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({heroes.front()}, {},
                                                             &CharacterBoxConfirmCanvas::EndWithHero);
    // This waits for quiet once more after the box has been started, and only then gives the
    // events their turn.
    Routine others = ShowNameLater();
    co_await others;
}

}  // namespace

void LoadingCanvas::Describe(Fields& fields) {
    using L = LoadingCanvas;
    fields.Add<&L::progressObject, &L::progressImage, &L::progressText, &L::rescueObject, &L::objectFadeTweenAnimation,
               &L::backgroundFadeTweenAnimation, &L::OnCompleteObjectFade, &L::OnCompleteBackgroundFade>();
}

void LoadingCanvas::OnEnabled() {
    _enableTime = Time::unscaledNow();
    rescueObject->SetActive(NextScene::instance().buildReturnScrollUsedScene);
}

void LoadingCanvas::OnDisabled() {
    Log::Info("Loading Time : {:.3f}", Time::unscaledNow() - _enableTime);
}

void LoadingCanvas::SetProgressBarPoint(float value, float fillSpeed, bool immediateFill) {
    // A bar that lags behind its former target jumps there before the new one counts: at 0.2 on
    // the way to 0.3, a call for 0.6 goes on from 0.3.
    if (_targetValue > progressImage->fillAmount()) progressImage->SetFillAmount(_targetValue);
    _targetValue = value;
    if (immediateFill)
        progressImage->SetFillAmount(value);
    else
        _fillSpeed = fillSpeed;
}

void LoadingCanvas::OnUpdate() {
    const float fill = progressImage->fillAmount();
    // Unscaled time keeps the bar independent of the speed of the game. At 0.3 a second the way
    // from 0.1 to 0.3 takes about 0.67 seconds.
    if (!skipProgressAnimation && fill < _targetValue)
        progressImage->SetFillAmount(fill + _fillSpeed * Time::unscaledDelta());
}

void LoadingCanvas::FadeOutObject() {
    progressObject->SetActive(false);
    objectFadeTweenAnimation->Play();
}

void LoadingCanvas::OnCompleteObjectFade() {
    // With onlyObjectFade the background is not faded: the canvas goes at once and the title takes
    // over, so this path makes none of the choices in OnCompleteBackgroundFade.
    if (!onlyObjectFade) return backgroundFadeTweenAnimation->Play();
    object().SetActive(false);
    if (TitleCanvas::Exists()) TitleCanvas::instance().ShowTitle();
}

void LoadingCanvas::OnCompleteBackgroundFade() {
    object().SetActive(false);
    PlayerData& player = PlayerData::instance();
    // The download goes first and leaves checkRestartScene as it is. StartOver clears
    // lobbyDownloadState, so a later fade can get to the other branches.
    if (player.lobbyDownloadState)
        DownloadManager::instance().ShowLobbyDownloadInfo();
    else if (player.checkRestartScene)
        OnEnterLobby();
    else
        OnReturnToLobby();
}

void LoadingCanvas::OnReturnToLobby() {
    const Action firstStep = std::exchange(NextScene::instance().firstStep, {});
    EventManager& events = EventManager::instance();
    // Events that keep the player here without opening in passing win, and the step is dropped. If
    // they open in passing, the step follows once their note is read; otherwise it runs at once.
    if (!firstStep || (events.KeepsPlayerInLobby() && !events.OpensInPassing())) return events.OnLobby();
    if (events.OpensInPassing()) return void(Scheduler::Run(WatchAndGoOn(firstStep)));
    firstStep();
    if (events.IsStandby()) Scheduler::Run(ShowNameLater());
}

void LoadingCanvas::OnEnterLobby() {
    EventManager& events = EventManager::instance();
    // The next fade leads to OnReturnToLobby unless the flag is set again.
    PlayerData::instance().checkRestartScene = false;
    NextScene::instance().firstStep = {};  // not in some later lobby
    // Emptied before the check for an unread victory, so a report that gives way to it does not
    // turn up in a later lobby.
    const std::optional<ClientSaveData::Found> found = std::exchange(ClientSaveData::instance().reportedLate, {});
    if (UnreadVictory::Exists()) return void(Scheduler::Run(UnreadVictory::Show()));
    if (found)
        return OkCanvas::instance().ShowCanvas(true, GetString("SystemUI_Info"), TellOfLastWalk(*found),
                                               &PresentWhatOpened);
    // There is no return here: the routine waits for quiet while the checks below go on.
    if (!UnseenHeroes::List().empty() || (events.IsStandby() && !events.IsStandbyServerEvent()))
        Scheduler::Run(PresentWhatHeMissed());
    // Read before OnLobby is called, so that the return below does not depend on what that call
    // leaves standing by.
    const bool isBigEvent =
        events.IsStandbyServerEvent(EventManager::chaos) || events.IsStandbyServerEvent(EventManager::node);
    if (events.IsStandbyServerEvent()) events.OnLobby();
    if (isBigEvent) return;
    // A cached run goes before consent, which is then not asked for in this call.
    if (ClientSaveData::instance().IsCachedInProgressGame()) return LobbyCanvas::instance().CheckClientSaveData();
    if (PlayerData::instance().termsConfirmed || ContentsManager::IsTutorialChapter() ||
        OptionManager::instance().language != "KOR")
        return;
    UIInstanceManager::instance().ShowCanvasAsync("TermsConfirmCanvas", [] {
        TermsConfirmCanvas::instance().ShowCanvas([] {
            EventManager& waiting = EventManager::instance();
            // While the title is still shown, the waiting chapter event is left alone.
            if (!TitleCanvas::IsShown() && waiting.IsStandbyClientEvent(EventManager::NewChapter))
                waiting.OnCompleteLobbyEvent();
        });
    });
}
