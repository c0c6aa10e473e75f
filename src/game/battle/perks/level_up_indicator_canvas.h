#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class CanvasGroup;
class Image;
class LevelUpIndicatorButton;
class Text;
class TweenAnimation;
struct LevelPackTableData;

/// The choice of perks. The stage is not cleared before everything that was won has been chosen.
///
/// What comes while it is shown waits its turn: first the announcements of perks that a character gets by itself, then
/// the choices in the order in which they were won. The save of the run knows the offer on the screen.
class LevelUpIndicatorCanvas final : public SceneService<LevelUpIndicatorCanvas> {
public:
    enum eLevelUpType { LevelUp, LevelPack, NoHitLevelPack };

    static void Describe(Fields& fields);

    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> buttonRootObject;
    std::vector<Ref<LevelUpIndicatorButton>> buttonList;
    Ref<LevelUpIndicatorButton> exclusiveButton;
    Ref<SceneObject> exclusiveOkButtonObject;
    Ref<TweenAnimation> line;  // at its end the choice comes up
    Ref<SceneObject> titleTextObject;
    Ref<Text> titleText;
    Ref<Text> knownPackText;  ///< over the choice: what the character got by itself, once it needs no announcement
    Ref<SceneObject> challengeRetryBonusTextObject;
    Ref<Text> challengeRetryBonusText;
    Ref<SceneObject> currentClearPointGroupObject;
    Ref<Text> currentClearPointText;
    Ref<SceneObject> refreshButtonGroupObject;
    Ref<Image> refreshIconImage;
    Ref<Image> refreshPriceImage;
    Ref<Text> refreshPriceText;

    /// Counts of one kind a call.
    static void Show(bool show, int levelUpCount, int levelPackCount, int noHitLevelPackCount);
    /// A perk of the character's own, which it has got already. Once the player knows it, a line over the next choice
    /// names it.
    static void ShowExclusive(bool show, const std::string& exclusivePackId, int level);
    static bool IsShow() { return Exists() && instance().object().activeSelf() && !instance()._close; }
    /// After so many choices it clears the stage.
    static void SetTargetLevelUpCount(int targetCount);

    // Of the cards.
    static void OnSelectLevelPack(const std::string& levelPackId);
    static void OnClickExclusiveCloseButton();

    void OnClickRefreshButton();
    void OnClickExclusiveOkButton();
    /// The heading stands: now comes what it is about.
    void OnCompleteLineAnimation();

    void OnUpdate() override;
    void OnDisabled() override;

private:
    struct ExclusiveLevelPack {
        std::string id;
        int level = 0;
    };

    void Open();
    float MomentOfVictory() const;
    bool TakeNext();
    void ShowExclusiveLevelPack(const ExclusiveLevelPack& exclusive);
    void FadeOut();
    void CheckClearStage();

    // The offer.
    bool RefreshLevelPackList();
    bool RestoreOffer();
    bool DrawOffer();
    void SetButton(std::size_t index, const LevelPackTableData& row);
    int GetRefreshPrice() const;
    void RefreshClearPoint(int clearPoint, int refreshPrice);

    void StartAppearing(bool ignoreShowClearPoint);
    void HideButtons();
    void HideClearPoint();
    static Routine ButtonAppearProcess(Ref<LevelUpIndicatorCanvas> self, bool ignoreShowClearPoint);
    static Routine ExclusiveAppearProcess(Ref<LevelUpIndicatorCanvas> self);
    void ShowChallengeRetryBonus();

    int _targetLevelUpCount = 0;  // 0: no stage waits
    std::deque<int> _listReservedLevelUpType;
    std::deque<ExclusiveLevelPack> _listReservedExclusiveLevelPack;
    int _levelUpType = LevelUp;
    bool _exclusiveMode = false;
    int _refreshStackCount = 0;
    int _selectCount = 0;  // since the last stage was cleared
    bool _close = false;   // fading out
    RoutineHandle _appearing;
};
