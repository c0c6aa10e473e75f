#pragma once
#include "engine/core/instances.h"
#include "game/equip/equip_value_confirm_canvas_base.h"

/// Raises the main value of a tool with twins of it.
class EquipAmplifyMainConfirmCanvas final
    : public SceneInstance<EquipAmplifyMainConfirmCanvas, EquipValueConfirmCanvasBase> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(const EquipDataPtr& equipData, int price);
    void OnClickOkButton();
};
