#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class CurrencySmallInfo;
class Toggle;
struct PointerEvent;

/// Holds the pages about the character that was chosen in the list. More of them open with the highest mastery: the
/// first one lists what they do for him, and they themselves lead to each other by tabs.
class CharacterInfoCanvas final : public SceneInstance<CharacterInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    std::vector<Ref<SceneObject>> innerMenuPrefabList;
    std::vector<Ref<Toggle>> menuButtonList;
    Ref<SceneObject> menuRootObject;
    Ref<SceneObject> growthAlarmRootTransform;
    Ref<SceneObject> transcendAlarmRootTransform;
    Ref<SceneObject> potentialAlarmRootTransform;
    /// Keeps all touches away while a page presents something.
    Ref<SceneObject> inputLockObject;

    /// Somebody has been met again: from then on there is more than his levels.
    static bool HasMorePages();
    /// Opens the pages of a mastery that a character has reached.
    void RefreshOpenMenuSlot(int newTranscendLevel);
    /// Whoever comes back from the show of a mastery has its points before him.
    void ReservePoints() { _offersPoints = true; }
    /// Somebody may have been met again, which opens the second page.
    void RefreshOpenMenuSlotByTranscendPoint();
    void RefreshAlarmObjectList();
    /// For whoever leads here from elsewhere: the way back goes there once.
    void ReserveBackButton(Action okAction) { _okAction = std::move(okAction); }

    /// Whoever was led here is asked at once. With his levels, or after a "No", he is back where he came from.
    void OfferLevel();
    void GoOnAfterLevel();
    void RefuseLevel();
    /// The same for his next Mastery.
    void OfferMastery();
    /// And for points that he has not spent: they are placed already.
    void OfferPoints();
    /// What they have made of him.
    void GoOnAfterPoints() { ShowPage(0); }

    void OnClickMenuButton1() { OnValueChangedToggle(0); }
    void OnClickMenuButton2() { OnValueChangedToggle(1); }
    void OnClickMenuButton3() { OnValueChangedToggle(2); }
    void OnClickMenuButton4() { OnValueChangedToggle(3); }
    void OnClickMenuButton5() { OnValueChangedToggle(4); }
    void OnClickBackButton();
    void OnClickHomeButton();
    void OnClickDetailButton();
    void OnDragRect(const PointerEvent& event);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnValueChangedToggle(int index);
    void ShowPage(int index);
    void RiseAgain();
    int GetLastMenuIndex() const;

    int _highestTranscendLevel = -1;
    std::vector<Ref<SceneObject>> _listMenuTransform;  // the pages that have been opened
    int _lastIndex = -1;
    bool _offersPoints = false;
    Action _okAction;
};
