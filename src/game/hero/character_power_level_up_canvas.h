#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_data.h"
#include "game/showcase/detail_show_canvas_base.h"

class ConfirmFrame;
class GrowingNumber;
class LevelStep;
class PriceButton;
class Text;

/// Sells as many power levels as gold and practice pay for, and shows once how the character grows by them.
class CharacterPowerLevelUpCanvas final : public SceneInstance<CharacterPowerLevelUpCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> effectPrefab;
    Ref<SceneObject> roundEffectPrefab;  ///< comes with every tenth level
    Ref<PriceButton> priceButton;
    Ref<PriceButton> oneButton;  ///< for whoever wants to keep the rest of his gold
    Ref<Text> oneText;
    Ref<LevelStep> powerLevel;
    Ref<GrowingNumber> hp;
    Ref<GrowingNumber> atk;
    Ref<Text> noteText;  ///< what else the level means

    void ShowCanvas(bool show, const CharacterDataPtr& characterData = {}, int price = 0);
    void OnClickOkButton();
    void OnClickOneButton();
    void OnClickBackButton();

    void OnCreated() override;
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;

private:
    void ShowGains(int level);
    void BuyUpTo(int level);
    Routine PowerLevelUpProcess();

    Ref<ConfirmFrame> _frame;
    CharacterDataPtr _characterData;
    int _levelBefore = 0;
    int _lastLevel = 0;  ///< of those for sale
};
