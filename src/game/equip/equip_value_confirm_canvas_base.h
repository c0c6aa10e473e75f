#pragma once
#include "game/equip/equip_confirm_canvas_base.h"

class EquipOptionRow;
class StatusGauge;

/// The windows in which one value of a tool changes.
class EquipValueConfirmCanvasBase : public EquipConfirmCanvasBase {
public:
    static void Describe(Fields& fields);

    Ref<EquipOptionRow> valueRow;
    Ref<EquipOptionRow> resultRow;
    Ref<StatusGauge> expectGauge;  // with the best of luck; may be missing, and so may be
    Ref<Text> materialCountText;
    Ref<SceneObject> completeEffectPrefab;
    Ref<SceneObject> completeObject;

protected:
    static constexpr int kMain = -1;

    /// `option` is the index of a random option, or the main value.
    void ShowValue(const EquipDataPtr& equipData, int option, int price);
    /// How many materials there are, and how good the value can become with them.
    void ShowExpected(int materialCount, float ratio);
    int option() const { return _option; }
    const EquipData::RandomOptionInfo* optionInfo() const { return equipData()->GetOption(_option); }
    void ShowRow(const Ref<EquipOptionRow>& row) const;
    float GetShownValue() const;
    float GetRatio() const;

    /// The value runs from what it was to what it is.
    Outcome GetOutcome() override;

    bool _returned = false;  // materials that were not needed

private:
    int _option = kMain;
    float _lastValue = 0;
};
