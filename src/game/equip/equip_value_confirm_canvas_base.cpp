/*
 * Shows one value of a tool, the main one or a random option, before and after it changes.
 * ShowValue fixes which value is meant and remembers its number; GetOutcome later reads the number
 * again and lets the gain steps run between the two. The helpers all branch on _option, so
 * ShowValue has to come first.
 */
#include "game/equip/equip_value_confirm_canvas_base.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/equip/equip_option_row.h"
#include "game/equip/equip_text.h"
#include "game/equip/status_gauge.h"
#include "game/showcase/growing_number.h"

void EquipValueConfirmCanvasBase::Describe(Fields& fields) {
    EquipConfirmCanvasBase::Describe(fields);
    using E = EquipValueConfirmCanvasBase;
    fields.Add<&E::valueRow, &E::resultRow>();
    // Windows without these two must not call ShowExpected, which uses both unchecked.
    fields.AddOptional<&E::expectGauge, &E::materialCountText>();
    fields.Add<&E::completeEffectPrefab, &E::completeObject>();
}

void EquipValueConfirmCanvasBase::ShowRow(const Ref<EquipOptionRow>& row) const {
    _option == kMain ? row->ShowMain(*equipData()) : row->Show(optionInfo());
}

float EquipValueConfirmCanvasBase::GetShownValue() const {
    if (_option == kMain) return float(equipData()->GetMainStatusDisplayByEnhance(equipData()->enhanceLevel));
    return StatusNumber(optionInfo()->statusType, optionInfo()->value);
}

float EquipValueConfirmCanvasBase::GetRatio() const {
    return _option == kMain ? equipData()->GetMainStatusRatio() : optionInfo()->GetRandomStatusRatio();
}

void EquipValueConfirmCanvasBase::ShowValue(const EquipDataPtr& equipData, int option, int price) {
    _option = option;
    _returned = false;
    ShowQuestion(equipData, price);
    ShowRow(valueRow);
    ShowRow(resultRow);
    // Kept from before the change: with 12 here and 15 when GetOutcome is called, the steps run
    // from 12 to 15.
    _lastValue = GetShownValue();
    // The test for kMain comes first because optionInfo() would otherwise be asked for index -1.
    resultStatus->rate = _option != kMain && IsRate(optionInfo()->statusType);
    ShowResultStatus(_lastValue);
    completeObject->SetActive(false);
}

void EquipValueConfirmCanvasBase::ShowExpected(int materialCount, float ratio) {
    materialCountText->text = std::to_string(materialCount);
    expectGauge->Show(ratio);
}

EquipConfirmCanvasBase::Outcome EquipValueConfirmCanvasBase::GetOutcome() {
    Outcome outcome{completeEffectPrefab, 2, {{[this] { completeObject->SetActive(true); }}}, ""};
    AddGainSteps(outcome.steps, _lastValue, GetShownValue(), GetRatio());
    // ShowValue clears this flag, so a derived window has to set it after that call.
    if (_returned) outcome.returnedId = "EquipUI_ReturnForMaxAmplify";
    return outcome;
}
