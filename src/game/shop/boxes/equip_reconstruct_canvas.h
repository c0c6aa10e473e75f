#pragma once
#include <string>
#include <vector>

#include "data/game_rules.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/equip_data.h"
#include "game/equip/equip_show_canvas_base.h"

class ButtonFace;
class CurrencySmallInfo;
class DropProcessor;
class EquipPick;
class Switch;
class Text;

/// Takes spare tools apart and builds new ones: the fuller the crate, the likelier it becomes a tool, not some
/// diamonds.
class EquipReconstructCanvas final : public SceneInstance<EquipReconstructCanvas, EquipShowCanvasBase> {
public:
    static constexpr int ReconstructPointMax = kFullCrate;
    static constexpr int ReconstructMinimumLimit = kLeastCrate;

    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<Text> mainButtonText;
    Ref<ButtonFace> mainButton;
    Ref<Text> selectCountText;
    Ref<Text> noNeedText;
    Ref<SceneObject> modeObject;    ///< while both is possible
    Ref<Switch> reconstructSwitch;  // takes apart, or builds
    Ref<Text> spareText;            ///< how far the spare tools would fill it
    Ref<Text> buildText;            ///< from when on that is possible
    Ref<Text> pearlsText;           ///< what bad luck brings
    Ref<SceneObject> autoSelectButton;
    Ref<SceneObject> tooltipTargetTransform;
    Ref<EquipPick> pick;

    /// Anew, when others have come into use.
    void ShowSpareTools();
    void OnSwitchOnReconstruct();
    void OnSwitchOffReconstruct();
    void OnClickMainButton();
    void OnClickAutoSelect();
    void OnClickDetailButton();

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnClosed() override;
    void OnMultiSelectMaterial();
    void ShowMode(bool reconstruct);
    static int GetPoints(const std::vector<EquipDataPtr>& items);
    int GetSparePoints() const;
    void DeconstructEquip();
    void OnRecvDeconstructEquip(const std::vector<EquipDataPtr>& gone, bool greatSuccess, bool leftEquip);
    void ReconstructEquip();
    void OnRecvReconstructEquip(const std::string& itemGrantString, const Ref<DropProcessor>& reward);
    void OnRecvReconstructDia();

    int _addDia = 0;
};
