#pragma once
#include <deque>
#include <optional>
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
/// What comes while it is shown waits its turn, in the order in which it was won. The save of the run knows the offer
/// on the screen.
class LevelUpIndicatorCanvas final : public SceneService<LevelUpIndicatorCanvas> {
public:
    enum eLevelUpType { LevelUp, LevelPack, NoHitLevelPack };
    /// Record of how many choices were made on this device.
    static constexpr const char* kPerkChoices = "PerkChoices";

    static void Describe(Fields& fields);

    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> buttonRootObject;
    std::vector<Ref<LevelUpIndicatorButton>> buttonList;
    Ref<TweenAnimation> line;  // at its end the choice comes up
    Ref<SceneObject> titleTextObject;
    Ref<Text> titleText;
    Ref<TweenAnimation> nextCards;   // from the side, where the last ones have been
    Ref<SceneObject> ownPackObject;  // in the place of the title: what the character got by itself
    Ref<Text> ownPackText;
    Ref<SceneObject> noteTextObject;
    Ref<Text> noteText;
    Ref<SceneObject> currentClearPointGroupObject;
    Ref<Text> currentClearPointText;
    Ref<SceneObject> refreshButtonGroupObject;
    Ref<Image> refreshIconImage;
    Ref<Image> refreshPriceImage;
    Ref<Text> refreshPriceText;

    /// Counts of one kind a call.
    static void Show(bool show, int levelUpCount, int levelPackCount, int noHitLevelPackCount);
    /// A perk of the character's own, which it has got already: there is nothing to choose, so a line over the next
    /// choice tells what it does.
    static void ShowExclusive(bool show, const std::string& exclusivePackId);
    static std::string TellOfOwn(const LevelPackTableData& row);
    static bool IsShow() { return Exists() && instance().object().activeSelf() && !instance()._close; }
    /// A choice brings so many steps of a skill at once: few great ones, not many small ones, which would hold him up
    /// after every fight.
    static constexpr int kSteps = 2;
    /// Of whoever has so many: of some there is only one. What is only a figure comes back stronger once he knows it.
    static int StepsOf(const LevelPackTableData& row, int have);
    /// After so many choices it clears the stage.
    static void SetTargetLevelUpCount(int targetCount);

    /// Of the cards.
    static void OnSelectLevelPack(const std::string& levelPackId);

    void OnClickRefreshButton();
    /// The heading stands: now comes what it is about.
    void OnCompleteLineAnimation();

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Open();
    float MomentOfVictory() const;
    bool TakeNext();
    void FadeOut();
    void CheckClearStage();

    // The offer.
    bool RefreshLevelPackList();
    void ShowTitle();
    bool RestoreOffer();
    bool DrawOffer();
    void SetButton(std::size_t index, const LevelPackTableData& row);
    int GetRefreshPrice() const;
    void RefreshClearPoint(int clearPoint, int refreshPrice);
    void TellOfCrowns();
    /// Over the heading.
    void ShowNote(const std::string& words);

    void PlaceCards();
    void StartAppearing(bool ignoreShowClearPoint);
    void ShowNext();
    void HideButtons();
    void HideClearPoint();
    static Routine ClearPointAppearProcess(Ref<LevelUpIndicatorCanvas> self);
    void ShowChallengeRetryBonus();

    int _targetLevelUpCount = 0;  // 0: no stage waits
    std::deque<int> _listReservedLevelUpType;
    int _levelUpType = LevelUp;
    int _choice = 0;  // since it came up
    int _refreshStackCount = 0;
    int _selectCount = 0;  // since the last stage was cleared
    bool _close = false;   // fading out
    std::optional<bool> _isSpread;
    bool _tellsOfOwnPack = false;
    RoutineHandle _appearing;
};
