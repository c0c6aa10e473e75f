#include "game/shop/daily_shop/daily_shop_equip_detail_canvas.h"

#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/equip_info_ground.h"

void DailyShopEquipDetailCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    fields.Add<&DailyShopEquipDetailCanvas::OnClickDetailButton>();
}

void DailyShopEquipDetailCanvas::ShowCanvas(const EquipTableData& equipTableData, Action okAction) {
    _okAction = std::move(okAction);
    EquipInfoGround::instance().ChangeDiffMode(equipTableData);
}

void DailyShopEquipDetailCanvas::OnClosed() {
    if (EquipInfoGround::Exists() && EquipInfoGround::instance().diffMode())
        EquipInfoGround::instance().RestoreDiffMode();
    EquipShowCanvasBase::OnClosed();
}

void DailyShopEquipDetailCanvas::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("EquipInfoDetailCanvas");
}

void DailyShopEquipDetailCanvas::OnClickBackButton() {
    EquipShowCanvasBase::OnClickBackButton();
    if (_okAction) std::exchange(_okAction, {})();
}
