#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/equip/equip_growth_page.h"

class EquipListStatusInfo;
class PriceButton;
class Rect;
class Switch;
class Text;

/// The page about the values of a tool: the main one and its random options. The chosen one can be raised with other
/// tools; an option can also become another one.
class EquipOptionCanvas final : public SceneInstance<EquipOptionCanvas, EquipGrowthPage> {
public:
    static void Describe(Fields& fields);

    Ref<EquipListStatusInfo> equipStatusInfo;
    Ref<Text> mainMinText, mainMaxText;
    Ref<Rect> mainRectTransform;
    std::vector<Ref<Rect>> optionRectTransformList;
    Ref<Rect> selectImageRectTransform;  // lies on the chosen row
    Ref<SceneObject> switchRootObject;   // options alone can be exchanged
    Ref<Switch> transmuteSwitch;
    Ref<Text> transmuteNameText;
    Ref<Text> transmuteRemainCountText, transmuteRemainCountValueText;
    Ref<PriceButton> priceButton;
    Ref<Text> priceNameText;

    void OnClickMainStatusRect() { SelectRow(kMainRow); }
    void OnClickRandomOptionRect(int randomIndex) { SelectRow(randomIndex); }
    void OnSwitchOnTransmute();
    void OnSwitchOffTransmute();
    void OnClickPriceButton();

    void RefreshInfo(const EquipDataPtr& equipData) override;
    void RestoreInfo(const EquipDataPtr& equipData) override;
    void OnChangedMaterial() override;

    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    static constexpr int kMainRow = -1;

    void ShowPrice(int price, const std::string& gain = "");
    std::string GetGain(int materialCount) const;
    void SelectRow(int row);
    void ShowRow(int row);
    int FindFirstRow() const;
    bool IsAtMaximum(int row) const;
    bool IsTransmuting() const;
    void RefreshMaterials(bool transmute);
    void ShowRemainCount(bool transmute);

    bool _restore = false;
    EquipDataPtr _equipData;
    int _price = 0;       // of the picked materials
    int _row = kMainRow;  // an option's index, or the main value
};
