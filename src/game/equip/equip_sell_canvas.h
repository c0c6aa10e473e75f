#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/equip_data.h"
#include "game/equip/equip_show_canvas_base.h"

class ButtonFace;
class CurrencySmallInfo;
class EquipPick;
class Text;

/// Turns spare tools into gold.
class EquipSellCanvas final : public SceneInstance<EquipSellCanvas, EquipShowCanvasBase> {
public:
    static void Describe(Fields& fields);
    /// For who is stopped because nothing fits into the Loft any more.
    static void MakeRoom();

    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<Text> selectCountText;
    Ref<SceneObject> emptyText;
    Ref<EquipPick> pick;
    Ref<ButtonFace> sellButton;

    void OnClickAutoSelect();
    void OnClickSellButton();

private:
    void OnOpened() override;
    void OnClosed() override;
    void OnMultiSelectMaterial();
    void Sell();
    int GetPrice() const;
};
