/*
 * Exchanges one random option for another kind and stages the result. ShowCanvas notes the price
 * and lets the base show the option. OnClickOkButton rolls the replacement here and sends it with
 * that price through PlayFabApiManager, whose callback starts Present. GetOutcome builds its steps
 * from the option as the tool holds it when called.
 */
#include "game/equip/equip_transmute_confirm_canvas.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/random_option.h"
#include "game/basics/dialogs/messages.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_option_row.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/equip_text.h"
#include "game/equip/status_gauge.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/growing_number.h"

void EquipTransmuteConfirmCanvas::Describe(Fields& fields) {
    EquipValueConfirmCanvasBase::Describe(fields);
    fields.Add<&EquipTransmuteConfirmCanvas::OnClickOkButton>();
}

void EquipTransmuteConfirmCanvas::ShowCanvas(const EquipDataPtr& equipData, int optionIndex, int price) {
    _price = price;
    ShowValue(equipData, optionIndex, price);
}

void EquipTransmuteConfirmCanvas::OnClickOkButton() {
    const EquipTableData& row = *equipData()->cachedEquipTableData();
    // ExAmount doubles as the sign that nothing was rolled: if it is still there after the call,
    // the player gets a toast, the price button stays and no request goes out.
    eActorStatus status = eActorStatus::ExAmount;
    float value = 0;
    RandomOption::GenerateRandomOption(row.optionType, row.innerGrade, status, value, optionInfo()->statusType);
    if (status == eActorStatus::ExAmount) return ShowToast("EquipUI_NoOtherKind");
    frame->priceButton->SetActive(false);
    PlayFabApiManager::instance().RequestTransmute(equipData(), option(), OptionRecord(status, value),
                                                   EquipInfoGrowthCanvas::instance().selectedEquipData(), _price,
                                                   Bind([this] { Present(); }));
}

/// First the new kind, then its value from the least that it can be.
EquipConfirmCanvasBase::Outcome EquipTransmuteConfirmCanvas::GetOutcome() {
    const EquipData::RandomOptionInfo& info = *optionInfo();
    const float least = StatusNumber(info.statusType, info.cachedOptionTableData()->min);
    // Set again because ShowValue chose the format by the kind at opening, and the new kind may
    // differ in being a rate.
    resultStatus->rate = IsRate(info.statusType);
    resultRow->object().SetActive(false);
    Outcome outcome{completeEffectPrefab, 2, {{[this] { completeObject->SetActive(true); }}}, ""};
    // The least value is captured by copy, since this step runs after the method has returned.
    outcome.steps.push_back({[this, least] {
        ShowRow(resultRow);
        resultGauge->Show(0);
        ShowResultStatus(least);
    }});
    AddGainSteps(outcome.steps, least, GetShownValue(), GetRatio());
    return outcome;
}
