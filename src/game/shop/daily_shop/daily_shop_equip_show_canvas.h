#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/equip/equip_show_canvas_base.h"

class ButtonFace;
class EquipListStatusInfo;

/// Presents a tool that has just come.
class DailyShopEquipShowCanvas final : public SceneInstance<DailyShopEquipShowCanvas, EquipShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<EquipListStatusInfo> equipStatusInfo;
    Ref<SceneObject> effectPrefab;
    Ref<SceneObject> useObject;  ///< while it is better than the one in use
    Ref<ButtonFace> doneFace;

    void ShowCanvas(const EquipDataPtr& equipData, Action okAction);
    void OnClickConfirmButton();
    void OnClickUseButton();

private:
    void OnClosed() override;

    Ref<SceneObject> _effectObject;
    Action _okAction;
    EquipDataPtr _equipData;
};
