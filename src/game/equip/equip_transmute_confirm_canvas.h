#pragma once
#include "engine/core/instances.h"
#include "game/equip/equip_value_confirm_canvas_base.h"

/// Exchanges a random option of a tool for one of another kind.
class EquipTransmuteConfirmCanvas final
    : public SceneInstance<EquipTransmuteConfirmCanvas, EquipValueConfirmCanvasBase> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(const EquipDataPtr& equipData, int optionIndex, int price);
    void OnClickOkButton();

protected:
    Outcome GetOutcome() override;

private:
    int _price = 0;
};
