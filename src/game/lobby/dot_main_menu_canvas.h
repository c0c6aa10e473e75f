#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"

class CanvasGroup;

/// The ring of buttons around the player's character. It stays behind the screens that it opens.
class DotMainMenuCanvas final : public SceneInstance<DotMainMenuCanvas> {
public:
    enum eButtonType { Shop, Character, Chapter, Research, Mail, Balance };
    static constexpr int kButtonCount = 6;

    static void Describe(Fields& fields);

    Ref<SceneObject> targetTransform;        // who stands in the middle
    Ref<SceneObject> scaleAniRootTransform;  // grows and turns when it opens
    Ref<SceneObject> ringLineTransform;      // drawn for a radius of 2
    Ref<CanvasGroup> canvasGroup;
    // By eButtonType.
    std::vector<Ref<SceneObject>> mainMenuButtonTransformList;
    std::vector<Ref<SceneObject>> alarmRootTransformList;

    /// Opens or closes it; what is closing opens again.
    void ToggleShow();
    void OnClickBackButton();
    /// Makes room for something that covers the lobby. It still counts as shown.
    void HideCanvas(bool hide);
    /// Follows that one from now on.
    void ForceSetTargetTransform(SceneObject& newTransform);

    // ---- Badges, also while there is no menu yet. With `refreshLobbyAlarm` the button that opens it learns of it.
    static void RefreshCashShopAlarmObject(bool refreshLobbyAlarm);
    static void RefreshCharacterAlarmObject(bool refreshLobbyAlarm);
    static void RefreshResearchAlarmObject(bool refreshLobbyAlarm);
    static void RefreshMailAlarmObject(bool refreshLobbyAlarm);
    static void RefreshBalanceAlarmObject(bool refreshLobbyAlarm);
    // What there is to do.
    static bool IsAlarmCashShop();
    static bool IsAlarmCharacter();
    static bool IsPlusAlarmCharacter();
    static bool IsTutorialPlusAlarmCharacter();
    static bool IsAlarmResearch();
    static bool IsAlarmMail();
    static bool IsAlarmBalance();

    // ---- A badge that speaks of what cannot be paid does not call.
    static bool IsAnyLevelForSale();
    /// It speaks of what whoever walks needs his gold for more.
    static bool IsQuiet(eButtonType button);
    static bool AreLettersCalling();

    void OnClickShopButton();
    void OnClickCharacterButton() { Open("CharacterListCanvas"); }
    void OnClickChapterButton() { Open("ChapterCanvas"); }
    void OnClickResearchButton() { Open("ResearchCanvas"); }
    void OnClickMailButton() { Open("MailCanvas"); }
    void OnClickBalanceButton() { Open("BalanceCanvas"); }

    void OnEnabled() override;
    void OnStart() override { Initialize(); }
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    /// One button of the ring.
    struct Element {
        Ref<SceneObject> transform;
        float angle;
        Vec3 targetPosition{0};
    };

    void Initialize();
    void FillRing();
    void Animate(float scale, float degrees, float seconds, eEase ease);
    void UpdateTargetPositions();
    void MoveElements();
    void Open(const char* screen, Action there = {});
    static void RefreshAlarmObject(eButtonType button, bool isAlarm, bool refreshLobbyAlarm);
    void CallForOneThing();

    Ref<SceneObject> _prevTargetTransform;
    Vec3 _targetPrevPosition{0};
    Vec3 _adjustTargetDirection{0};  // behind the character while he walks: the ring leans there
    Vec3 _lastAdjustTargetDirection{kUp};
    std::vector<Element> _listElement;
    float _radius = 0;
    bool _immediatelyUpdate = false;
    float _turned = 0;           // degrees
    bool _reservedHide = false;  // it is closing
    bool _reserveCharacterPlusAlarm = false;
    bool _alarmsChanged = false;
    Tween _scaleTween, _fadeTween;
};
