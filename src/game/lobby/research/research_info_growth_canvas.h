#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"
#include "engine/ui/events/pointer_event.h"

class GrowingNumber;
class Image;
class PriceButton;
class Rect;
class Text;
struct HeroScore;
struct ResearchTableData;

/// The pages of the Almanac: one level at a time, what it asks for and what it brings.
class ResearchInfoGrowthCanvas final : public SceneInstance<ResearchInfoGrowthCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> researchTextTransform;
    Ref<SceneObject> leftButton;
    Ref<SceneObject> rightButton;
    Ref<SceneObject> levelResetButton;
    Ref<Rect> positionRectTransform;  ///< what slides when the level changes
    Ref<Text> levelText;
    // What it brings.
    Ref<GrowingNumber> attack;
    Ref<GrowingNumber> hp;
    Ref<Text> whoGainsText;
    Ref<SceneObject> diaObject;
    Ref<Text> diaText;
    // What it asks for. Of levels far ahead only the question mark is seen.
    Ref<SceneObject> conditionTransform;
    Ref<SceneObject> questionObject;
    Ref<Text> conditionNameText;
    Ref<Text> conditionGaugeText;
    Ref<Image> gaugeImage;
    Ref<PriceButton> priceButton;
    Ref<Text> disableButtonText;  ///< on the button that takes its place
    Ref<SceneObject> alarmRootTransform;
    Ref<SceneObject> effectPrefab;

    void OnClickLeftButton() { Select(_selectedLevel - 1); }
    void OnClickRightButton() { Select(_selectedLevel + 1); }
    void OnClickLevelResetButton() { Select(GetDefaultLevel()); }
    void OnEndDrag(const PointerEvent& event);
    void OnClickButton();
    void OnClickDisableButton();
    void OnClickDetailButton();
    void OnClickConditionButton();

    void OnEnabled() override;

private:
    static int GetDefaultLevel();

    void Select(int level);
    void RefreshLevelInfo();
    void ShowGains(const HeroScore& gain);
    void RefreshGain(const ResearchTableData& row);
    void RefreshCondition(const ResearchTableData& row);
    void RefreshButton(const ResearchTableData& row);
    void MoveTween(bool left);
    Routine ResearchLevelUpProcess();

    int _selectedLevel = 1;
    bool _notEnough = false;
    Tween _tweenReferenceForMove;
    Tween _tweenReferenceForGauge;
};
