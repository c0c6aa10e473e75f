/*
 * Asks before one random option of a tool is raised, then rolls the new value and sends it. The
 * picked materials come from the growth window, both for the best case shown and for the roll. The
 * presentation starts only when the request calls back.
 */
#include "game/equip/equip_amplify_random_confirm_canvas.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_rolls.h"
#include "game/showcase/confirm_frame.h"

void EquipAmplifyRandomConfirmCanvas::Describe(Fields& fields) {
    EquipValueConfirmCanvasBase::Describe(fields);
    fields.Add<&EquipAmplifyRandomConfirmCanvas::OnClickOkButton>();
}

void EquipAmplifyRandomConfirmCanvas::ShowCanvas(const EquipDataPtr& equipData, int optionIndex, int price) {
    ShowValue(equipData, optionIndex, price);
    const int count = int(EquipInfoGrowthCanvas::instance().listMultiSelectEquipData().size());
    // A copy, so the option of the tool itself stays as it is while the best case is worked out.
    EquipData::RandomOptionInfo best = *optionInfo();
    best.value = BestAmplifiedOption(best, count);
    ShowExpected(count, best.GetRandomStatusRatio());
}

void EquipAmplifyRandomConfirmCanvas::OnClickOkButton() {
    std::vector<EquipDataPtr> materials = EquipInfoGrowthCanvas::instance().listMultiSelectEquipData();
    const EquipRoll roll = RollAmplifyRandom(*equipData(), option(), int(materials.size()));
    // Compared before the list is cut to what the roll has used; the rest isn't sent.
    _returned = roll.used < int(materials.size());
    materials.resize(std::size_t(roll.used));
    frame->priceButton->SetActive(false);
    // The option keeps its status type; only the value in the record is the rolled one.
    PlayFabApiManager::instance().RequestAmplifyRandom(equipData(), option(),
                                                       OptionRecord(optionInfo()->statusType, roll.value), materials,
                                                       roll.price, Bind([this] { Present(); }));
}
