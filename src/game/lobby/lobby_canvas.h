#pragma once
#include <array>
#include <cstdint>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/landing_call.h"

class Button;
class LobbyExpGauge;
class Text;
class TweenAnimation;

/// What lies over lobby and battle: in the lobby the ways to menu and settings, in a run its level and the pause
/// button. It also offers to go on with a run that was cut short.
class LobbyCanvas final : public SceneInstance<LobbyCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> dotMainMenuButton;
    Ref<SceneObject> menuIconObject;  // on it while the menu is closed
    Ref<SceneObject> closeIconObject;
    Ref<SceneObject> alarmRootTransform;  // of its badge
    Ref<SceneObject> rightTopRootObject;  // what the lobby shows at the top
    Ref<SceneObject> lobbyOptionButton;
    Ref<SceneObject> timeSpaceHomeButton;  // out of the Loft
    Ref<Button> battlePauseButton;
    Ref<LobbyExpGauge> expGauge;
    // The notes about a stage that was cleared well.
    Ref<SceneObject> fastClearSmallToastObject;
    Ref<Text> fastClearText;
    Ref<TweenAnimation> fastClearTweenAnimation;
    Ref<SceneObject> noHitClearSmallToastObject;
    Ref<Text> noHitClearText;
    Ref<TweenAnimation> noHitClearTweenAnimation;
    Ref<SceneObject> errandNote;  // how far the errand has come

    /// Closes all screens, and leaves the Loft.
    static void Home();
    /// Offers to go on with a run that was left unfinished.
    void CheckClientSaveData();
    /// A run begins.
    void OnExitLobby();
    /// For a player who was called away.
    void HoldFight();
    /// A screen with a stage of its own opens, or closes.
    void OnEnterMainMenu(bool enter);
    void OnEnterTimeSpace(bool enter);
    /// The menu opens or closes.
    void OnToggleMenu(bool open);
    /// Something lies over the fight, or goes again.
    void OnCovered(bool covered);

    // ---- The player's level in the run
    void RefreshLevelText(int level);
    /// The bar runs there, after so many full turns.
    void RefreshExpPercent(float targetPercent, int levelUpCount);
    void SetLevelExpForInProgressGame(int level, float percent);
    /// The stage was cleared quickly, or without being struck.
    void ShowClearPointInfo(bool fastClear, bool noHitClear);
    /// If the stage has counted for it.
    void TellOfErrand();

    // ---- The badge that stands for all of the menu
    void RefreshAlarmObject();
    void RefreshAlarmObject(DotMainMenuCanvas::eButtonType changedType, bool changedValue);
    void RefreshTutorialPlusAlarmObject();
    /// Something waits there, and not only to be bought some day.
    bool isMenuCalling() const { return _isMenuCalling; }

    void OnClickDotButton();
    void OnClickLobbyOptionButton();
    void OnClickTimeSpaceHomeButton();
    void OnClickBattlePauseButton();
    void OnClickBackButton();
    void OnCompleteFastClearTweenAnimation();
    void OnCompleteNoHitClearTweenAnimation();
    void OnCompleteErrandTweenAnimation();

    void OnCreated() override;
    void OnUpdate() override;

private:
    void GoHome() { Home(); }  // for templates
    static void AskToLeave();
    bool CanPause() const;
    void OnLeave();
    void OnReturn();
    void RedrawAlarmObject();
    static Routine HideNote(Ref<SceneObject> note, Ref<TweenAnimation> appearance);

    std::array<bool, DotMainMenuCanvas::kButtonCount> _isAlarm{};
    bool _isTutorialPlusAlarmCharacter = false;
    bool _isMenuCalling = false;
    double _menuOpenedAt = 0;
    eLandingCall _call = eLandingCall::None;
    std::int64_t _pausedDateTime = 0;  // of the device; 0 while the player is here
    int _errandTold = 0;               // of what this walk has done for it
};
