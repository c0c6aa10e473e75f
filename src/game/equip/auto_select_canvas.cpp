#include "game/equip/auto_select_canvas.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/switch.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/shop/boxes/equip_reconstruct_canvas.h"

void AutoSelectCanvas::Describe(Fields& fields) {
    using A = AutoSelectCanvas;
    fields.Add<&A::selectObjectList, &A::enhancedSwitch, &A::OnClickGrade, &A::OnClickApplyButton,
               &A::OnClickCancelButton>();
}

void AutoSelectCanvas::InitializeGrade(int grade) {
    if (std::exchange(_initialized, true)) return;
    for (int lower = 0; lower < std::max(grade, 1); ++lower) OnClickGrade(lower);
}

void AutoSelectCanvas::OnClickGrade(int grade) {
    const bool wasChosen = std::erase(_listGrade, grade) > 0;
    if (!wasChosen) _listGrade.push_back(grade);
    selectObjectList.at(std::size_t(grade))->SetActive(!wasChosen);
}

void AutoSelectCanvas::OnClickApplyButton() {
    if (_listGrade.empty()) return ShowToast("EquipUI_SelectGrade");
    const bool includeEnhanced = enhancedSwitch->isOn;
    if (EquipReconstructCanvas::IsShown())
        EquipReconstructCanvas::instance().OnAutoSelect(_listGrade, includeEnhanced);
    else if (EquipSellCanvas::IsShown())
        EquipSellCanvas::instance().OnAutoSelect(_listGrade, includeEnhanced);
    else
        EquipInfoGrowthCanvas::instance().OnAutoSelect(_listGrade, includeEnhanced);
    object().SetActive(false);
}

void AutoSelectCanvas::OnClickCancelButton() {
    object().SetActive(false);
}

void ShowAutoSelect(int grade) {
    UIInstanceManager::instance().ShowCanvasAsync("AutoSelectCanvas",
                                                  [grade] { AutoSelectCanvas::instance().InitializeGrade(grade); });
}
