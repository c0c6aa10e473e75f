#pragma once
#include "engine/core/instances.h"
#include "game/equip/equip_value_confirm_canvas_base.h"

/// Raises a random option of a tool with others of its kind and grade.
class EquipAmplifyRandomConfirmCanvas final
    : public SceneInstance<EquipAmplifyRandomConfirmCanvas, EquipValueConfirmCanvasBase> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(const EquipDataPtr& equipData, int optionIndex, int price);
    void OnClickOkButton();
};
