#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/equip_data.h"

class CurrencySmallInfo;
class EquipGrowthPage;
class EquipPick;
class Text;
class Toggle;

/// Where a tool grows: the pages say how, and below them are the tools that it takes.
class EquipInfoGrowthCanvas final : public SceneInstance<EquipInfoGrowthCanvas> {
public:
    enum eGrowthGridType { Enhance, Transfer, Transmute, Amplify };

    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    std::vector<Ref<SceneObject>> innerMenuPrefabList;
    Ref<SceneObject> innerMenuRootTransform;
    std::vector<Ref<Toggle>> menuButtonList;
    Ref<SceneObject> menuRootObject;
    Ref<Text> selectMaterialText;
    Ref<Text> selectCountText;
    Ref<Text> emptyText;
    Ref<EquipPick> pick;

    /// Opens a page for a tool: 0 enhances, 1 is about its options.
    void RefreshInfo(int menuIndex, const EquipDataPtr& equipData);
    /// Lists what can be used for it, with nothing picked. `amplifyMain` is for the main value, else it is an option.
    /// Where it cannot grow any more, `whyNothing` says so, and no tool is offered in vain.
    void RefreshGrid(eGrowthGridType gridType, bool amplifyMain, const std::string& whyNothing = "");

    /// Several materials, in the order in which they were picked; or the one.
    const std::vector<EquipDataPtr>& listMultiSelectEquipData() const;
    EquipDataPtr selectedEquipData() const;

    void OnValueChangedToggle(int index);
    void OnClickMenuButton1() { OnValueChangedToggle(0); }
    void OnClickMenuButton2() { OnValueChangedToggle(1); }
    void OnClickBackButton();
    void OnClickHomeButton();

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnClosed();
    void OnChangedMaterial();
    bool IsMaterial(const EquipData& item, eGrowthGridType gridType, bool amplifyMain) const;

    EquipDataPtr _equipData;
    std::vector<Ref<EquipGrowthPage>> _pages;  // those that have been opened
    int _lastIndex = -1;                       // none
};
