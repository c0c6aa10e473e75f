/*
 * Declares the confirmation for enhancing, whose private members carry what was known at the
 * question over to the result.
 */
#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "game/equip/equip_confirm_canvas_base.h"
#include "game/equip/equip_rolls.h"

/// Uses up tools to enhance another.
class EquipEnhanceConfirmCanvas final : public SceneInstance<EquipEnhanceConfirmCanvas, EquipConfirmCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> increaseAtkText;  // by one more level
    Ref<Text> materialCountText;
    Ref<SceneObject> standbyEffectPrefab, successEffectPrefab, failureEffectPrefab;
    Ref<SceneObject> successObject, failureObject;
    Ref<Text> successCountText;
    Ref<TweenAnimation> enhanceTweenAnimation;

    void ShowCanvas(const EquipDataPtr& equipData, int price);
    void OnClickOkButton();

protected:
    Outcome GetOutcome() override;

private:
    // Picked when the question was shown; GetOutcome compares it with the number the roll used.
    int _materialCount = 0;
    float _lastAttack = 0;
    // Set at the click on OK, so that what is sent and what is shown agree.
    EquipRoll _roll;
};
