#pragma once
#include "engine/core/instances.h"
#include "game/equip/equip_confirm_canvas_base.h"

/// Moves what a tool was enhanced by into another one, which uses it up.
class EquipTransferConfirmCanvas final : public SceneInstance<EquipTransferConfirmCanvas, EquipConfirmCanvasBase> {
public:
    static void Describe(Fields& fields);

    // The tool that gives.
    Ref<EquipCanvasListItem> materialEquipListItem;
    Ref<Text> materialMainStatusText, materialMainStatusMaxText;
    Ref<StatusGauge> materialMainStatusGauge;
    // The one that receives, as it will be.
    Ref<Text> mainStatusText, mainStatusMaxText;
    Ref<StatusGauge> mainStatusGauge;

    Ref<SceneObject> standbyEffectPrefab, successEffectPrefab;
    Ref<SceneObject> successObject;
    Ref<TweenAnimation> enhanceTweenAnimation;

    /// The enhance level that a tool reaches with that material.
    static int GetTransferResult(const EquipData& equipData, const EquipData& materialEquipData);

    void ShowCanvas(const EquipDataPtr& equipData, int price);
    void OnClickOkButton();

protected:
    Outcome GetOutcome() override;

private:
    EquipDataPtr _material;
    int _price = 0;
    int _targetEnhanceLevel = 0;
    bool _needEquip = false;  // it takes the material's place
    float _lastAttack = 0;
};
