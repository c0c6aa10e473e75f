/*
 * Lets the player switch grades on and off and hands the chosen ones to an EquipPick. Each click
 * changes the list and the mark of that grade together, so the two stay in step. The pick is
 * replaced at each opening while the grades are kept, even after a cancel.
 */
#include "game/equip/auto_select_canvas.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/switch.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/equip_pick.h"

void AutoSelectCanvas::Describe(Fields& fields) {
    using A = AutoSelectCanvas;
    fields.Add<&A::selectObjectList, &A::enhancedSwitch, &A::OnClickGrade, &A::OnClickApplyButton,
               &A::OnClickCancelButton>();
}

void AutoSelectCanvas::Open(const Ref<EquipPick>& pick, int grade) {
    UIInstanceManager::instance().ShowCanvasAsync("AutoSelectCanvas", [=] {
        instance()._pick = pick;
        instance().InitializeGrade(grade);
    });
}

void AutoSelectCanvas::InitializeGrade(int grade) {
    if (std::exchange(_initialized, true)) return;
    // Grade 3 chooses 0, 1 and 2. Grade 0 still chooses 0, so the first opening doesn't start out
    // empty.
    for (int lower = 0; lower < std::max(grade, 1); ++lower) OnClickGrade(lower);
}

void AutoSelectCanvas::OnClickGrade(int grade) {
    // The number of erased entries tells whether the grade was chosen, so a second click takes it
    // out again.
    const bool wasChosen = std::erase(_listGrade, grade) > 0;
    if (!wasChosen) _listGrade.push_back(grade);
    // at() throws for a grade that has no mark in the list.
    selectObjectList.at(std::size_t(grade))->SetActive(!wasChosen);
}

void AutoSelectCanvas::OnClickApplyButton() {
    if (_listGrade.empty()) return ShowToast("EquipUI_SelectGrade");
    _pick->OnAutoSelect(_listGrade, enhancedSwitch->isOn);
    object().SetActive(false);
}

void AutoSelectCanvas::OnClickCancelButton() {
    object().SetActive(false);
}
