#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class CharacterInfoPackIcon;
class Graphic;
class Image;
class PriceButton;
class Slider;
class Text;
struct ActorTableData;

/// The first page of a character: what it is, and its next power level. It also leads to the front, to the arena and to
/// the Scales.
class CharacterInfoGrowthCanvas final : public SceneInstance<CharacterInfoGrowthCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> gradeBackImage;
    Ref<Text> gradeText;
    Ref<Text> nameText;
    Ref<Text> descText;
    Ref<SceneObject> experienceRewardGroupObject;
    Ref<Image> swapButtonImage;
    Ref<Text> swapButtonText;
    Ref<Text> powerSourceText;
    Ref<Image> ultimateSkillIconImage;
    Ref<Text> ultimateText;
    std::vector<Ref<CharacterInfoPackIcon>> packIconList;
    Ref<SceneObject> limitBreakRectObject;
    Ref<Text> limitBreakLevelText;
    Ref<Text> powerLevelText;
    Ref<Text> hpText;
    Ref<Text> atkText;
    Ref<Slider> ppSlider;
    Ref<Graphic> sliderFillImage;
    Ref<Text> ppText;
    Ref<SceneObject> balanceButtonObject;
    Ref<PriceButton> priceButton;
    Ref<SceneObject> alarmRootTransform;

    void RefreshInfo();
    /// A power level has been bought, and its presentation is closed.
    void OnPowerLevelUp();

    void OnClickLevelUpButton();
    void OnClickMainCharacter();
    void OnClickExperience();
    void OnClickBalanceButton();
    void OnClickStoryButton();
    void OnClickUltimate();
    void OnClickLevelPack1Button() { ShowLevelPack(0); }
    void OnClickLevelPack2Button() { ShowLevelPack(1); }
    void OnClickGaugeDetailButton();

    void OnEnabled() override { RefreshInfo(); }

private:
    void RefreshExclusivePacks();
    void RefreshStatus();
    void RefreshRequired();
    void ShowLevelPack(int index);
    bool IsExperienceRewardReady() const;
    static Routine ChangeCanvasProcess(Ref<CharacterInfoGrowthCanvas> self, bool researchCanvas);

    std::string _actorId;
    bool _overMaxMode = false;                   ///< at the last power level
    bool _limitBreakMode = false;                ///< the next power level needs a limit break
    bool _needPp = false;                        ///< power points are missing
    std::string _ignoreResearchPossibleActorId;  ///< who last declined to go to the Almanac
};
