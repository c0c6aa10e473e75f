#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/equip/equip_growth_page.h"

class EquipListStatusInfo;
class PriceButton;
class Switch;
class Text;

/// The page on which a tool is enhanced with others, or takes over what another one was enhanced by.
class EquipEnhanceCanvas final : public SceneInstance<EquipEnhanceCanvas, EquipGrowthPage> {
public:
    static void Describe(Fields& fields);

    Ref<EquipListStatusInfo> equipStatusInfo;
    Ref<Text> whatItDoesText;  ///< the way that is chosen
    Ref<Switch> transferSwitch;
    Ref<Text> transferNameText;
    Ref<SceneObject> autoSelectButton;
    Ref<PriceButton> priceButton;
    Ref<Text> priceNameText;
    Ref<Text> maxButtonText;

    void OnSwitchOnTransfer();
    void OnSwitchOffTransfer();
    void OnClickAutoSelect();
    void OnClickPriceButton();

    void RefreshInfo(const EquipDataPtr& equipData) override;
    void RestoreInfo(const EquipDataPtr& equipData) override;
    void OnChangedMaterial() override;
    bool CanUse(const EquipDataPtr& material) const override;

    void OnEnabled() override;

private:
    void ShowPrice(int price, const std::string& gain = "");
    std::string GetGain() const;
    std::string TellChance() const;
    void RefreshButton(bool showMaxButton);
    bool IsAtLimit() const;
    bool CanReceiveTransfer() const;
    std::string LimitText() const;

    bool _restore = false;
    EquipDataPtr _equipData;
    int _price = 0;  // of the picked materials
};
