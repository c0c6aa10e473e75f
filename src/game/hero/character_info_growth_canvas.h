#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"

class ButtonFace;
class CharacterInfoPackIcon;
class ElementMark;
class Graphic;
class Image;
class OtherGrowth;
class PriceButton;
class Slider;
class Text;

/// The first page of a character: what it can do, and its next power level. It also leads to the front, to the arena
/// and to the Scales.
class CharacterInfoGrowthCanvas final : public SceneInstance<CharacterInfoGrowthCanvas> {
public:
    static void Describe(Fields& fields);

    // ---- Who it is
    Ref<Image> gradeBackImage;
    Ref<Text> gradeText;
    Ref<Text> nameText;
    Ref<Text> descText;
    Ref<Text> powerSourceText;
    Ref<ElementMark> powerSourceMark;
    Ref<ButtonFace> swapButton;
    Ref<SceneObject> experienceRewardGroupObject;
    Ref<ElementMark> ultimateSkillMark;
    Ref<Text> ultimateText;
    std::vector<Ref<CharacterInfoPackIcon>> packIconList;

    // ---- How strong it is, and will be with the next level
    Ref<SceneObject> limitBreakRectObject;
    Ref<Text> limitBreakLevelText;
    Ref<Text> powerLevelNameText;
    Ref<Text> powerLevelText;
    Ref<SceneObject> nextPowerLevelArrow;
    Ref<Text> nextPowerLevelText;
    Ref<Text> hpText;
    Ref<Text> atkText;
    // What the next level does in a fight, larger than the ratings: those grow by a few points where it is a third
    // more.
    Ref<Text> hpGainText;
    Ref<Text> attackGainText;

    // ---- What that takes
    Ref<SceneObject> sliderRectObject;
    Ref<Slider> ppSlider;
    Ref<Graphic> sliderFillImage;
    Ref<Text> ppText;
    Ref<SceneObject> balanceButtonObject;
    Ref<PriceButton> priceButton;
    Ref<Text> priceNameText;
    Ref<SceneObject> alarmRootTransform;
    Ref<Text> afterMaxText;  ///< what to do once there are no more levels
    Ref<OtherGrowth> otherGrowth;

    /// Whom the Scales show first, when this page leads there.
    inline static std::string actorIdForBalance;

    void RefreshInfo();
    /// A page of the Almanac makes him stronger when no gold buys him a level, and he hasn't declined to read it.
    bool CallsToAlmanac() const;
    /// A power level has been bought, and its presentation is closed.
    void OnPowerLevelUp();

    void OnClickLevelUpButton();
    void OnClickMainCharacter();
    void OnClickExperience();
    void OnClickBalanceButton();
    void OnClickStoryButton();
    void OnClickRatings();
    void OnClickUltimate();
    void OnClickLevelPack1Button() { ShowLevelPack(0); }
    void OnClickLevelPack2Button() { ShowLevelPack(1); }
    void OnClickGaugeDetailButton();

    void OnEnabled() override { RefreshInfo(); }

private:
    bool CanScalesHelp() const;
    void RefreshExclusivePacks();
    void RefreshStatus();
    void RefreshRequired();
    void ShowLevelPack(std::size_t index);
    static Routine ChangeCanvasProcess(std::string canvasAddress);

    std::string _actorId;
    PowerLevelCost _cost;
    PracticeOffer _practice;                     ///< in the place of a level that waits for it
    std::string _ignoreResearchPossibleActorId;  // who last declined to go to the Almanac
};
