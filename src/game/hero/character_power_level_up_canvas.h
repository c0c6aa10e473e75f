#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_data.h"
#include "game/showcase/detail_show_canvas_base.h"

class ConfirmFrame;
class LevelStep;
class PriceButton;
class Text;

/// Sells the next power level, and shows how the character grows by it. Below stands who wants several at once.
class CharacterPowerLevelUpCanvas final : public SceneInstance<CharacterPowerLevelUpCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> effectPrefab;
    Ref<SceneObject> roundEffectPrefab;  ///< comes with every tenth level
    Ref<SceneObject> shotEffectPrefab;   ///< what he shoots from now on
    Ref<PriceButton> priceButton;
    Ref<PriceButton> otherButton;
    Ref<Text> otherText;
    Ref<LevelStep> powerLevel;
    Ref<Text> attackText;  ///< what it comes to in a fight
    Ref<Text> healthText;
    Ref<Text> nameText;    ///< whoever rises: the button that led here may have stood beside somebody else
    Ref<Text> noteText;    ///< what else the level means
    Ref<Text> bannerText;  ///< what others see of it

    void ShowCanvas(bool show, const CharacterDataPtr& characterData = {}, int price = 0);
    void OnClickOkButton();
    void OnClickOtherButton();
    void OnClickBackButton();

    void OnCreated() override;
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;

private:
    void ShowGains(int level);
    void BuyUpTo(int level);
    /// There is something new to see of him.
    bool HasNews() const;
    Routine PowerLevelUpProcess();
    Routine TakeGains();
    Routine RiseInPlace();

    Ref<ConfirmFrame> _frame;
    CharacterDataPtr _characterData;
    int _levelBefore = 0;
    int _highestLevel = 0;  ///< in reach at once
};
