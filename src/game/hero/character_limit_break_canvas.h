/*
 * Keeps what the limit break dialog needs between opening and closing: ShowCanvas stores the
 * character and the price, OnCreated finds the frame, and both must have run before the buttons
 * are used.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_data.h"
#include "game/showcase/detail_show_canvas_base.h"

class ConfirmFrame;
class LevelStep;
class PriceButton;

/// Sells a limit break, which opens further power levels.
class CharacterLimitBreakCanvas final : public SceneInstance<CharacterLimitBreakCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> effectPrefab;
    Ref<PriceButton> priceButton;
    Ref<LevelStep> maxPowerLevel;

    // Character and price may be left out when hiding, which reads neither.
    void ShowCanvas(bool show, const CharacterDataPtr& characterData = {}, int price = 0);
    void OnClickOkButton();
    void OnClickBackButton();

    void OnCreated() override;
    void OnUpdate() override { UpdateLerp(); }

private:
    Routine LimitBreakProcess();

    Ref<ConfirmFrame> _frame;
    CharacterDataPtr _characterData;
    int _price = 0;
};
