/*
 * Connects the news of the account and of the scenes to the parts of the lobby that have to react.
 * HearNewsInLobby only registers handlers; the work happens later, when a piece of news goes out.
 * The handlers capture nothing and look up their targets at that moment, so a canvas may come and
 * go between two pieces of news. Scene parts that may be absent are asked with Exists or IsShown
 * before instance() is used, while managers and data are reached directly.
 */
#include "game/lobby/components.h"

#include "engine/ui/widgets/button.h"
#include "game/account/account_news.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/scene_news.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/lobby/company_sign.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/hero_trial_canvas.h"
#include "game/lobby/introductions.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/mail_canvas.h"
#include "game/lobby/purse_choice.h"
#include "game/lobby/quest_canvases.h"
#include "game/lobby/start/download_manager.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/lobby/start/passing_by.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/support/support_canvases.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/trial_arena.h"
#include "game/lobby/visit_calls.h"

namespace {

/// Something else is about to change what is shown.
bool IsWaiting() {
    // While either screen is up, the handlers below leave an open list alone.
    return WaitingNetworkCanvas::IsShow() || DelayedLoadingCanvas::IsShow();
}

}  // namespace

void HearNewsInLobby() {
    AccountNews::login.Add([](const Json& payload, bool) {
        // What was remembered for the signs must not carry over into the new login, so it is
        // dropped before the event data is read from the payload.
        LevelSign::hasSeenBox = false;
        CompanySign::Forget();
        CumulativeEventData::instance().OnRecvCumulativeEventData(payload["TitleData"], payload["UserReadOnlyData"]);
    });
    // The login step is handed on to the download check and not run here.
    AccountNews::versionAccepted.Add(
        [](const Action& login) { DownloadManager::instance().CheckDownloadProcess(login); });
    AccountNews::tutorialCleared.Add([] { DownloadManager::instance().CheckLobbyDownloadState(); });
    AccountNews::newDay.Add([] { CumulativeEventData::instance().ResetEventInfo(); });
    AccountNews::inquiriesChanged.Add([] {
        // The grid is rebuilt only while the player is looking at it and nothing is loading over
        // it.
        if (SupportListCanvas::IsShown() && !IsWaiting()) SupportListCanvas::instance().RefreshGrid();
    });
    AccountNews::serverEvents.Add([](const std::string& json) { EventManager::instance().OnRecvServerEvent(json); });
    AccountNews::accountChanged.Add([] { EventManager::instance().ForgetAccount(); });
    AccountNews::mailChanged.Add([](bool) {
        // The mark on the menu is refreshed even when the mail list is closed; only the grid
        // depends on the list being open.
        DotMainMenuCanvas::RefreshMailAlarmObject(true);
        if (MailCanvas::IsShown() && !IsWaiting()) MailCanvas::instance().RefreshGrid();
    });
    AccountNews::balanceChanged.Add([] { DotMainMenuCanvas::RefreshBalanceAlarmObject(true); });
    AccountNews::shopChanged.Add([] { DotMainMenuCanvas::RefreshCashShopAlarmObject(true); });
    AccountNews::heroesChanged.Add([] {
        DotMainMenuCanvas::RefreshCharacterAlarmObject(true);
        DotMainMenuCanvas::RefreshResearchAlarmObject(true);
        // The lobby shows a mark of its own that depends on the heroes too, so it is refreshed
        // along with the two of the menu.
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().RefreshTutorialPlusAlarmObject();
    });
    AccountNews::heroesRewarded.Add([](bool cameAgain) {
        // Unlike heroesChanged, this passes false and leaves the research mark alone. For a hero
        // who came again the character mark is then set directly, as the last of the three steps.
        DotMainMenuCanvas::RefreshCharacterAlarmObject(false);
        if (!LobbyCanvas::Exists()) return;
        LobbyCanvas::instance().RefreshTutorialPlusAlarmObject();
        // The player should see him, even if his points open nothing yet.
        if (cameAgain) LobbyCanvas::instance().RefreshAlarmObject(DotMainMenuCanvas::Character, true);
    });
    AccountNews::questDayEnded.Add([] {
        // Only the indicator of a sub quest box is hidden when the day ends; one of another type
        // stays.
        if (TreasureChest::Exists() && TreasureChestIndicatorCanvas::IsSubQuestBoxType())
            TreasureChest::instance().HideIndicator();
    });

    HearWhatHasOpened();

    SceneNews::lobbyTouched.Add(&TitleCanvas::FadeIfShown);
    SceneNews::home.Add(&LobbyCanvas::Home);
    SceneNews::passing.Add(&PassBy);
    SceneNews::stageEntered.Add([](bool entered) {
        // The flag is turned round: entering a stage switches the deformer off, and leaving
        // switches it on again.
        if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().EnableObjectDeformer(!entered);
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterMainMenu(entered);
    });
    SceneNews::boxShown.Add([](bool shown) {
        // A closing box counts as followed only in the lobby. The other steps run wherever their
        // canvas exists.
        if (!shown && CurrentScene::IsInLobby()) VisitCalls::instance().OnFollowed();
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterMainMenu(shown);
        if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().HideCanvas(shown);
        // The board is only hidden here. Closing the box does not bring its indicator back,
        // whereas the chest below follows the flag both ways.
        if (EventBoard::Exists() && shown) EventBoard::instance().HideIndicator();
        if (QuestInfoCanvas::Exists()) QuestInfoCanvas::instance().MakeRoom(shown);
        if (TreasureChest::Exists()) TreasureChest::instance().SetIndicatorVisible(!shown);
    });
    SceneNews::lobbyLeft.Add([] {
        PlayerData& player = PlayerData::instance();
        // The number of heroes is taken at the moment of leaving, so heroes gained later are not
        // in it.
        player.companyOnLeaving = player.listCharacterData.size();
        LevelSign::hasSeenBox = false;
        CompanySign::OnLeaving();
        PurseChoice::instance().OnLeaving();
        Introductions::instance().OnLeaving();
        VisitCalls::instance().OnLeaving();
        if (TitleCanvas::IsShown()) TitleCanvas::instance().object().SetActive(false);
        // Comes last, after the signs and the other listeners have been told and the title is
        // hidden.
        MainSceneBuilder::instance().OnExitLobby();
    });
    SceneNews::loftEntered.Add([](bool entered) {
        // The title is switched off on entering the loft and on leaving it alike, whatever the
        // flag says.
        if (TitleCanvas::Exists()) TitleCanvas::instance().object().SetActive(false);
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterTimeSpace(entered);
    });
    SceneNews::menuLeft.Add([] {
        // Takes the same path as a press of the back button, so both ways out of the menu behave
        // alike.
        if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().OnClickBackButton();
    });
    SceneNews::levelBought.Add([] {
        // The level sign sits on the main menu button and is reached through it.
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().dotMainMenuButton->Need<LevelSign>().TakeLevel();
    });
    SceneNews::heroTried.Add(&TrialArena::Show);
    AccountNews::experienceRewarded.Add(&HeroTrialCanvas::TellIfShown);
    SceneNews::heroChanged.Add([] {
        // The actor is read when the news arrives, so playerActor has to be the new hero before
        // heroChanged goes out; otherwise the menu would aim at the old one.
        if (DotMainMenuCanvas::IsShown())
            DotMainMenuCanvas::instance().ForceSetTargetTransform(
                BattleInstanceManager::instance().playerActor->object());
        if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().RefreshTranslationEffectorTransform();
    });
    SceneNews::pausable.Add([](bool pausable) {
        // The flag is passed on as it is: true makes the button usable, false blocks it.
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().battlePauseButton->interactable = pausable;
    });
    SceneNews::paused.Add([](bool paused) {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnCovered(paused);
    });
    SceneNews::stageCleared.Add([] {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().TellOfErrand();
    });
    SceneNews::stageClearedWell.Add([](bool quickly, bool unhurt) {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().ShowClearPointInfo(quickly, unhurt);
    });
}
