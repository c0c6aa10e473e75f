/*
 * Asks before the main value of a tool is raised, then rolls the result and sends it. ShowCanvas
 * shows the present value and the best that the picked materials could reach. The presentation
 * starts only when the request calls back.
 */
#include "game/equip/equip_amplify_main_confirm_canvas.h"

#include "data/number_text.h"
#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_rolls.h"
#include "game/showcase/confirm_frame.h"

void EquipAmplifyMainConfirmCanvas::Describe(Fields& fields) {
    EquipValueConfirmCanvasBase::Describe(fields);
    fields.Add<&EquipAmplifyMainConfirmCanvas::OnClickOkButton>();
}

void EquipAmplifyMainConfirmCanvas::ShowCanvas(const EquipDataPtr& equipData, int price) {
    ShowValue(equipData, kMain, price);
    const int count = int(EquipInfoGrowthCanvas::instance().listMultiSelectEquipData().size());
    // A copy, so the tool keeps its value while the ratio of the best case is worked out.
    EquipData best = *equipData;
    best.mainStatusValue = BestAmplifiedMain(best, count);
    ShowExpected(count, best.GetMainStatusRatio());
}

void EquipAmplifyMainConfirmCanvas::OnClickOkButton() {
    std::vector<EquipDataPtr> materials = EquipInfoGrowthCanvas::instance().listMultiSelectEquipData();
    const EquipRoll roll = RollAmplifyMain(*equipData(), int(materials.size()));
    // Has to be compared before the list is cut. With 5 picked and 3 used it is true, and the
    // first 3 go with the request.
    _returned = roll.used < int(materials.size());
    materials.resize(std::size_t(roll.used));
    frame->priceButton->SetActive(false);
    PlayFabApiManager::instance().RequestAmplifyMain(equipData(), NumberText(roll.value), materials, roll.price,
                                                     Bind([this] { Present(); }));
}
