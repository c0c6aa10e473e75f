// What the lobby hears of the account.

#include "engine/ui/widgets/button.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/event_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/mail_canvas.h"
#include "game/lobby/time_space_ground.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/shell/dialogs/delayed_loading_canvas.h"
#include "game/shell/scene_news.h"
#include "game/shell/start/main_scene_builder.h"
#include "game/shell/start/title_canvas.h"
#include "game/state/account_news.h"
#include "game/state/waiting_network_canvas.h"

namespace {

/// Something else is about to change what is shown.
bool IsWaiting() {
    // Either of the two screens is enough to count as waiting, whichever of them came up first.
    return WaitingNetworkCanvas::IsShow() || DelayedLoadingCanvas::IsShow();
}

}  // namespace

// None of the handlers captures anything. They look up their screens when the news arrives, so a
// canvas may come and go between two pieces of news, and those that may be absent are asked for
// with Exists or IsShown before instance is used.
void ListenToAccount() {
    AccountNews::serverEvents.Add([](const std::string& json) { EventManager::instance().OnRecvServerEvent(json); });
    AccountNews::accountChanged.Add([] { EventManager::instance().ForgetAccount(); });
    AccountNews::mailChanged.Add([](bool) {
        DotMainMenuCanvas::RefreshMailAlarm();
        // The badge is renewed in any case, but the open list has to hold still during a request.
        // MailCanvas::OnTaken looks up the row of the taken letter in the old list, and a refresh
        // before that would have removed it.
        if (MailCanvas::IsShown() && !IsWaiting()) MailCanvas::instance().RefreshGrid();
    });
    AccountNews::balanceChanged.Add([] {
        if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().RefreshBalanceAlarmObject(true);
    });
    AccountNews::questCompleted.Add([] {
        // Only the remaining time is shortened; the chest still brings up its indicator by its own
        // timer.
        constexpr float kSoon = 0.1f;
        if (TreasureChest::Exists()) TreasureChest::instance().SetAutoShowIndicatorRemainTime(kSoon);
    });
    AccountNews::questDayEnded.Add([] {
        if (TreasureChest::Exists() && TreasureChestIndicatorCanvas::IsSubQuestBoxType())
            TreasureChest::instance().HideIndicatorCanvas(true, true);
    });

    SceneNews::lobbyTouched.Add(&TitleCanvas::FadeIfShown);
    SceneNews::home.Add(&LobbyCanvas::Home);
    SceneNews::stageEntered.Add([](bool entered) {
        // The two calls take opposite values: entering a stage switches the deformer off and tells
        // the lobby canvas true, leaving it does the reverse.
        if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().EnableObjectDeformer(!entered);
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterMainMenu(entered);
    });
    SceneNews::lobbyLeft.Add([] {
        if (TitleCanvas::IsShown()) TitleCanvas::instance().object().SetActive(false);
        MainSceneBuilder::instance().OnExitLobby();
    });
    SceneNews::heroChanged.Add([] {
        if (DotMainMenuCanvas::IsShown())
            DotMainMenuCanvas::instance().ForceSetTargetTransform(
                BattleInstanceManager::instance().playerActor->object());
        if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().RefreshTranslationEffectorTransform();
    });
    SceneNews::pausable.Add([](bool pausable) {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().battlePauseButton->interactable = pausable;
    });
    SceneNews::stageClearedWell.Add([](bool quickly, bool unhurt) {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().ShowClearPointInfo(quickly, unhurt);
    });
}
