/*
 * Keeps the frame that lies over lobby, Loft and run: it shows the buttons that suit each of them,
 * answers the back key, pauses a fight when the player turns away, puts up short notes and draws
 * the badge of the menu. The alarms are kept in _isAlarm and the present call of the Landing in
 * _call, and RedrawAlarmObject makes the badge from both; OnUpdate has it redrawn only on a
 * change. Notes appear by SetActive, and their OnComplete methods start HideNote, which takes them
 * away.
 */
#include "game/lobby/lobby_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/device/foreground.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/introductions.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/gate_pillar.h"
#include "game/run/pause_canvas.h"
#include "game/run/return_scroll_canvases.h"
#include "game/run/swap_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/showcase/stage_camera.h"

namespace {

constexpr std::int64_t kLongAbsence = 10 * 60 * 1000;

}  // namespace

void LobbyCanvas::Describe(Fields& fields) {
    using L = LobbyCanvas;
    fields.Add<&L::dotMainMenuButton, &L::alarmRootTransform, &L::menuIconObject, &L::closeIconObject,
               &L::rightTopRootObject, &L::lobbyOptionButton, &L::timeSpaceHomeButton, &L::battlePauseButton,
               &L::expGauge, &L::fastClearSmallToastObject, &L::fastClearText, &L::fastClearTweenAnimation,
               &L::noHitClearSmallToastObject, &L::noHitClearText, &L::noHitClearTweenAnimation, &L::errandNote,
               &L::OnClickDotButton, &L::OnClickLobbyOptionButton, &L::OnClickBackButton,
               &L::OnClickTimeSpaceHomeButton, &L::OnClickBattlePauseButton>();
    fields("Home", &L::GoHome);
    fields.Add<&L::OnCompleteFastClearTweenAnimation, &L::OnCompleteNoHitClearTweenAnimation,
               &L::OnCompleteErrandTweenAnimation>();
}

void LobbyCanvas::OnCreated() {
    Foreground::Listen(*this, [this](bool isThere) { isThere ? OnReturn() : OnLeave(); });
}

// ---- Lobby and run

void LobbyCanvas::Home() {
    StackCanvas::Home();
    if (TimeSpaceGround::IsShown()) TimeSpacePortal::HomeProcessByCanvas();
}

void LobbyCanvas::OnExitLobby() {
    dotMainMenuButton->SetActive(false);
    rightTopRootObject->SetActive(false);
    lobbyOptionButton->SetActive(false);
    battlePauseButton->object().SetActive(true);
    expGauge->object().SetActive(true);
    expGauge->SetLevelExp(1, 0);
    expGauge->levelText->object().SetActive(false);
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().object().SetActive(false);
}

void LobbyCanvas::OnEnterMainMenu(bool enter) {
    if (!CurrentScene::IsInLobby()) return;  // a box opened on the Far Flats brings no menu there
    // A box may open before a stage and a stage may be seen in a box: one of them can end before the other.
    enter |= StageCamera::isAway() || RandomBoxScreenCanvas::IsShown();
    // If a stage ends while a box is still shown, enter comes in as false but is true by now, so
    // the buttons stay hidden until a later call finds both gone.
    dotMainMenuButton->SetActive(!enter);
    rightTopRootObject->SetActive(!enter);
    const bool isLoft = TimeSpaceGround::IsShown();
    // At most one of the two is shown: home in the Loft, options elsewhere, neither while a menu
    // is up.
    lobbyOptionButton->SetActive(!enter && !isLoft);
    timeSpaceHomeButton->SetActive(!enter && isLoft);
    if (!enter) RedrawAlarmObject();  // the badge went with its button
}

void LobbyCanvas::OnEnterTimeSpace(bool enter) {
    lobbyOptionButton->SetActive(!enter);
    timeSpaceHomeButton->SetActive(enter);
}

void LobbyCanvas::OnToggleMenu(bool open) {
    // Unscaled, so that a slowed or halted game clock does not stretch the time in which
    // OnClickDotButton takes another click for the second half of a double click and leaves the
    // menu open.
    if (open) _menuOpenedAt = Time::unscaledNow();
    menuIconObject->SetActive(!open);
    closeIconObject->SetActive(open);
    alarmRootTransform->SetActive(!open);  // the way to what it calls for does not lead over the cross
    if (!open) RedrawAlarmObject();
}

void LobbyCanvas::RefreshLevelText(int level) {
    expGauge->RefreshLevelText(level);
}

void LobbyCanvas::RefreshExpPercent(float targetPercent, int levelUpCount) {
    expGauge->RefreshExpPercent(targetPercent, levelUpCount);
}

void LobbyCanvas::SetLevelExpForInProgressGame(int level, float percent) {
    expGauge->SetLevelExp(level, percent);
}

// ---- Buttons

void LobbyCanvas::OnClickDotButton() {
    TitleCanvas::FadeIfShown();
    if (ContentsManager::IsTutorialChapter()) return ShowToast("GameUI_PossibleAfterTraining");
    if (PlayerData::instance().lobbyDownloadState) return ShowToast("GameUI_PossibleAfterDownload");
    if (NodeWarPortal::Exists() && NodeWarPortal::instance().enteredPortal) return;

    const auto followPlayer = [] {
        DotMainMenuCanvas::instance().targetTransform = BattleInstanceManager::instance().playerActor->object();
    };
    // A double click opens it; a tap beside the ring, or the back key, closes it even while it opens.
    if (DotMainMenuCanvas::IsShown() && Time::unscaledNow() - _menuOpenedAt < EventSystem::kDoubleClick) return;
    if (DotMainMenuCanvas::Exists()) {
        followPlayer();
        return DotMainMenuCanvas::instance().ToggleShow();
    }
    UIInstanceManager::instance().ShowCanvasAsync("DotMainMenuCanvas", Bind([followPlayer] {
                                                      followPlayer();
                                                      SoundManager::instance().PlaySFX("7DotOpen");
                                                  }));
}

void LobbyCanvas::OnClickLobbyOptionButton() {
    TitleCanvas::FadeIfShown();
    UIInstanceManager::instance().ShowCanvasAsync("SettingCanvas");
}

void LobbyCanvas::OnClickTimeSpaceHomeButton() {
    TimeSpacePortal::HomeProcessByCanvas();
}

void LobbyCanvas::OnClickBattlePauseButton() {
    PauseCanvas::instance().object().SetActive(true);
    PauseCanvas::instance().ShowBattlePauseSimpleMenu(false);
}

void LobbyCanvas::OnClickBackButton() {
    TitleCanvas::FadeIfShown();
    if (LoadingCanvas::IsShown() || (GatePillar::IsShown() && GatePillar::instance().processing())) return;
    // The Loft lies within the lobby, so it is asked first: otherwise the back key would ask him
    // to leave the game instead of taking him home. In a run the key does what the pause button
    // does, and nothing while that is hidden or locked.
    if (TimeSpaceGround::IsShown())
        OnClickTimeSpaceHomeButton();
    else if (CurrentScene::IsInLobby())
        AskToLeave();
    else if (CanPause())
        OnClickBattlePauseButton();
}

void LobbyCanvas::AskToLeave() {
    FullscreenYesNoCanvas& question = FullscreenYesNoCanvas::instance();
    question.ShowCanvas(true, GetString("GameUI_ExitGame"), GetString("GameUI_ExitGameDescription"),
                        GetString("GameUI_ExitGame"), &MainLoop::Quit);
    question.yesFace->flat = true;
}

bool LobbyCanvas::CanPause() const {
    // Since OnCovered hides the button, neither the back key nor HoldFight can pause while
    // something covers the fight.
    return battlePauseButton->object().activeInHierarchy() && battlePauseButton->interactable;
}

// ---- The player turns to something else

void LobbyCanvas::OnLeave() {
    _pausedDateTime = ServerTime::deviceClock();
    if (!CurrentScene::IsInLobby()) HoldFight();
}

void LobbyCanvas::HoldFight() {
    if (SwapCanvas::IsShown() || ReturnScrollConfirmCanvas::IsShown() || !CanPause() || FullscreenYesNoCanvas::IsShow())
        return;
    PauseCanvas::instance().object().SetActive(true);
    PauseCanvas::instance().ShowBattlePauseSimpleMenu(true);
}

/// After a long time the account may be played elsewhere, or the back end be gone. The answer goes the common way.
void LobbyCanvas::OnReturn() {
    // Taking the time and clearing it in one step makes each absence count once; 0 means that none
    // was noted.
    const std::int64_t left = std::exchange(_pausedDateTime, 0);
    // The limit is 600000 on the device clock: gone at 1000000 and back at 1700000 brings a
    // request, back at 1600000 does not, as the limit itself is not yet long.
    if (left != 0 && ServerTime::deviceClock() - left > kLongAbsence)
        PlayFabApiManager::instance().RequestNetworkOnce({}, {}, false);
}

void LobbyCanvas::OnCovered(bool covered) {
    battlePauseButton->object().SetActive(!covered);
    // Time stands still: the notes would not go by themselves.
    fastClearSmallToastObject->parent()->Need<CanvasGroup>().alpha = covered ? 0 : 1;
    // The errand's note is put away and does not come back by itself. What lies under the faded
    // parent is only invisible, and shows again once the cover is gone.
    if (covered) errandNote->SetActive(false);
}

// ---- Notes about a stage that was cleared well

void LobbyCanvas::ShowClearPointInfo(bool fastClear, bool noHitClear) {
    if (!EventManager::instance().IsNamed(EventManager::crowns)) return;
    SetLocalizedText(fastClearText, GetString("GameUI_FastClearPoint"));
    SetLocalizedText(noHitClearText, GetString("GameUI_NoHitClearPoint"));
    if (fastClear) fastClearSmallToastObject->SetActive(true);
    if (!noHitClear) return;
    constexpr float kOneAfterTheOther = 0.2f;
    if (fastClear)
        Scheduler::After(kOneAfterTheOther, Bind([this] { noHitClearSmallToastObject->SetActive(true); }));
    else
        noHitClearSmallToastObject->SetActive(true);
}

void LobbyCanvas::TellOfErrand() {
    const QuestData& errands = QuestData::instance();
    const QuestData::QuestInfo* errand = errands.FindQuestInfoByIndex(errands.currentQuestIndex);
    // Tells only of a change. With 2 told and a count of 3 it goes on and remembers 3; at the next
    // call 3 meets 3 and nothing happens. Without an errand _errandTold is not touched.
    if (!errand || std::exchange(_errandTold, errands.temporaryAddCount()) == errands.temporaryAddCount()) return;
    // Stored progress and the temporary count are told together: 4 and 3 of 10 read as 7, and from
    // 10 on the errand is done.
    const int count = errands.currentQuestProceedingCount + errands.temporaryAddCount();
    const bool isDone = count >= errand->cnt;
    const SubQuestTableData* row = TableDataManager::instance().FindSubQuestTableData(errand->tp);
    SetLocalizedText(errandNote->GetInChildren<Text>(),
                     isDone ? GetString("GameUI_ErrandDone", errand->rwd)
                            : GetString("GameUI_ErrandProgress", GetString(row->nameId), count, errand->cnt));
    errandNote->SetActive(true);
    SoundManager::instance().PlaySFX(isDone ? "ToolBetter" : "DropGainObject");
}

void LobbyCanvas::OnCompleteErrandTweenAnimation() {
    Scheduler::Run(HideNote(errandNote, errandNote->Get<TweenAnimation>()));
}

void LobbyCanvas::OnCompleteFastClearTweenAnimation() {
    Scheduler::Run(HideNote(fastClearSmallToastObject, fastClearTweenAnimation));
}

void LobbyCanvas::OnCompleteNoHitClearTweenAnimation() {
    Scheduler::Run(HideNote(noHitClearSmallToastObject, noHitClearTweenAnimation));
}

// Leaves a note for 2 seconds, plays its appearance backwards and switches it off 1 second later.
// The refs are passed by value since the routine outlives its caller, and tested after the waits
// because their objects may be gone by then.
Routine LobbyCanvas::HideNote(Ref<SceneObject> note, Ref<TweenAnimation> appearance) {
    co_await Seconds(2);
    if (!appearance) co_return;
    appearance->PlayBackwards();
    co_await Seconds(1);
    if (note) note->SetActive(false);
}

// ---- The badge that stands for the whole menu

void LobbyCanvas::OnUpdate() {
    const eLandingCall call = FindLandingCall();
    // Asked on a line of its own: at the end of the condition below, a changed call would keep
    // Choose from being run.
    const bool isMoreIntroduced = Introductions::instance().Choose();
    // _call must be exchanged before the redraw, which reads it.
    if (std::exchange(_call, call) != call || isMoreIntroduced) RedrawAlarmObject();
    ShowLandingCall(call);
}

void LobbyCanvas::RefreshAlarmObject() {
    using D = DotMainMenuCanvas;
    // The order must be that of eButtonType, by which the other overload writes and
    // RedrawAlarmObject reads. Chapter has no alarm: one entry is plainly false, and the overload
    // passes that type over.
    _isAlarm = {D::IsAlarmCashShop(), D::IsAlarmCharacter(), false,
                D::IsAlarmResearch(), D::IsAlarmMail(),      D::IsAlarmBalance()};
    RefreshTutorialPlusAlarmObject();
}

void LobbyCanvas::RefreshAlarmObject(DotMainMenuCanvas::eButtonType changedType, bool changedValue) {
    if (changedType != DotMainMenuCanvas::Chapter) _isAlarm[changedType] = changedValue;
    RedrawAlarmObject();
}

void LobbyCanvas::RefreshTutorialPlusAlarmObject() {
    _isTutorialPlusAlarmCharacter = DotMainMenuCanvas::IsTutorialPlusAlarmCharacter();
    RedrawAlarmObject();
}

void LobbyCanvas::RedrawAlarmObject() {
    // Cleared before the early return, so that a closed menu does not call.
    _isMenuCalling = false;
    AlarmObject::Hide(alarmRootTransform);
    if (ContentsManager::IsTutorialChapter() || PlayerData::instance().lobbyDownloadState) return;  // it is closed
    for (std::size_t i = 0; i < _isAlarm.size(); ++i) {
        // Once he knows its pages, they are sold beside the menu with one touch.
        const bool isSoldHere = i == DotMainMenuCanvas::Research && !Introductions::IsNew(Introductions::Almanac);
        // This asks more than whether there is a badge: an alarm that is quiet, or for pages sold
        // beside the menu, still counts for the badge below but does not make the menu call.
        _isMenuCalling |= _isAlarm[i] && !isSoldHere && !DotMainMenuCanvas::IsQuiet(DotMainMenuCanvas::eButtonType(i));
    }
    // This badge goes before the common one, unless the chest calls. _isMenuCalling has been
    // worked out by now, so the return leaves it complete.
    if (_isTutorialPlusAlarmCharacter && _call != eLandingCall::Chest)
        return AlarmObject::ShowTutorialPlusAlarm(alarmRootTransform);
    if (std::ranges::count(_isAlarm, true) > 0) AlarmObject::Show(alarmRootTransform, true, true);
    const bool isToldBeside = DotMainMenuCanvas::AreLettersCalling();  // a golden button takes them
    // The badge waits if a call that ranks before the menu is on, if no alarm makes the menu call,
    // or if the letters have their button beside it. With Research as the one alarm and its pages
    // known, it is thus shown, but waiting.
    AlarmObject::SetWaiting(alarmRootTransform, _call < eLandingCall::Menu || !_isMenuCalling || isToldBeside);
}
