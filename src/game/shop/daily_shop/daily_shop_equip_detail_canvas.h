#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/equip/equip_show_canvas_base.h"

class Text;
struct EquipTableData;

/// A tool that could be had, on the stand.
class DailyShopEquipDetailCanvas final : public SceneInstance<DailyShopEquipDetailCanvas, EquipShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> gradeText;
    Ref<Text> useText;  ///< what it does in a fight

    void ShowCanvas(const EquipTableData& equipTableData, Action okAction);
    void OnClickDetailButton();
    void OnClickBackButton() override;

private:
    void OnClosed() override;

    Action _okAction;
};
