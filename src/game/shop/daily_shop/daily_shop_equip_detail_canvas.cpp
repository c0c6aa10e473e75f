#include "game/shop/daily_shop/daily_shop_equip_detail_canvas.h"

#include "engine/core/scene_object.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/equip_info_ground.h"

void DailyShopEquipDetailCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    fields.Add<&DailyShopEquipDetailCanvas::OnClickDetailButton, &DailyShopEquipDetailCanvas::OnClickBackButton,
               &DailyShopEquipDetailCanvas::OnClickHomeButton>();
}

void DailyShopEquipDetailCanvas::ShowCanvas(const EquipTableData& equipTableData, Action okAction) {
    _okAction = std::move(okAction);
    EquipInfoGround::instance().ChangeDiffMode(equipTableData);
}

void DailyShopEquipDetailCanvas::OnEnabled() {
    if (!StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }))) SetInfoCameraMode(true);
}

void DailyShopEquipDetailCanvas::OnDisabled() {
    if (!StackCanvas::Pop(object())) OnClosed();
}

void DailyShopEquipDetailCanvas::OnClosed() {
    if (EquipInfoGround::Exists() && EquipInfoGround::instance().diffMode())
        EquipInfoGround::instance().RestoreDiffMode();
    SetInfoCameraMode(false);
}

void DailyShopEquipDetailCanvas::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("EquipInfoDetailCanvas");
}

void DailyShopEquipDetailCanvas::OnClickBackButton() {
    object().SetActive(false);
    if (_okAction) std::exchange(_okAction, {})();
}

void DailyShopEquipDetailCanvas::OnClickHomeButton() {
    SceneNews::home();
}
