/*
 * Puts a tool that the player need not own on the stand and tells its name, grade and use in a
 * fight. ShowCanvas switches EquipInfoGround to its diff mode, and OnClosed takes that back. The
 * action handed to ShowCanvas runs when the back button is pressed.
 */
#include "game/shop/daily_shop/daily_shop_equip_detail_canvas.h"

#include "data/equip_rows.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/equip/equip_info_ground.h"

void DailyShopEquipDetailCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    using D = DailyShopEquipDetailCanvas;
    fields.Add<&D::nameText, &D::gradeText, &D::useText, &D::OnClickDetailButton>();
}

void DailyShopEquipDetailCanvas::ShowCanvas(const EquipTableData& equipTableData, Action okAction) {
    _okAction = std::move(okAction);
    EquipInfoGround::instance().ChangeDiffMode(equipTableData);
    SetLocalizedText(nameText, GetString(equipTableData.nameId));
    SetLocalizedText(gradeText, GetString("GameUI_EquipGrade" + std::to_string(equipTableData.grade)));
    gradeText->color = GetGradeDropObjectNameColor(equipTableData.grade);
    const std::string& fightsAlong = equipTableData.joinsInWith;
    SetLocalizedText(useText, GetString(fightsAlong.empty() ? "EquipUI_JoinsNot" : fightsAlong));
}

void DailyShopEquipDetailCanvas::OnClosed() {
    // The ground may already be gone when this closes, and it is restored only if it is still in
    // diff mode.
    if (EquipInfoGround::Exists() && EquipInfoGround::instance().diffMode())
        EquipInfoGround::instance().RestoreDiffMode();
    EquipShowCanvasBase::OnClosed();
}

void DailyShopEquipDetailCanvas::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("EquipInfoDetailCanvas");
}

void DailyShopEquipDetailCanvas::OnClickBackButton() {
    EquipShowCanvasBase::OnClickBackButton();
    // The action is taken out of the member before it runs, so it runs once, and a new one set by
    // ShowCanvas in the meantime is kept.
    if (_okAction) std::exchange(_okAction, {})();
}
