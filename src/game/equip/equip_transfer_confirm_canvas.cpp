/*
 * Previews the transfer of a level from a material tool to another tool, sends it and presents the
 * result. ShowCanvas works out the new level and keeps it in members together with the price, the
 * material and the attack so far. OnClickOkButton sends those kept values, and GetOutcome sets the
 * kept attack against the new one, so ShowCanvas has to come first.
 */
#include "game/equip/equip_transfer_confirm_canvas.h"

#include "data/equip_rows.h"
#include "data/equip_transfer.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/leader_score.h"
#include "game/equip/status_gauge.h"
#include "game/showcase/growing_number.h"

namespace {

/// As the card of the tool says it.
std::string AttackText(const EquipDataPtr& tool) {
    return LeaderGrowthBy(tool).after.AttackText();
}

/// With the best of luck, and as sharp as can be.
std::string MaxText(const EquipData& equipData) {
    const int maxLevel = TableDataManager::instance().GetGlobalConstantInt("MaxEquipLevel");
    // The highest value goes into a copy, so the player's own tool keeps its roll. The level stays
    // as it is in the tool.
    const auto best = std::make_shared<EquipData>(equipData);
    best->mainStatusValue = equipData.GetMainStatusValueMax(maxLevel);
    return "<size=22>MAX</size> " + AttackText(best);
}

EquipDataPtr Sharpened(const EquipData& equipData, int level) {
    const auto sharper = std::make_shared<EquipData>(equipData);
    sharper->enhanceLevel = level;
    // The copy brings along the status cached for the old level, so it has to be worked out again
    // once the level is set.
    sharper->RefreshCachedStatus();
    return sharper;
}

}  // namespace

void EquipTransferConfirmCanvas::Describe(Fields& fields) {
    EquipConfirmCanvasBase::Describe(fields);
    using E = EquipTransferConfirmCanvas;
    fields.Add<&E::materialEquipListItem, &E::materialMainStatusText, &E::materialMainStatusMaxText,
               &E::materialMainStatusGauge, &E::mainStatusText, &E::mainStatusMaxText, &E::mainStatusGauge,
               &E::standbyEffectPrefab, &E::successEffectPrefab, &E::successObject, &E::enhanceTweenAnimation,
               &E::OnClickOkButton>();
}

int EquipTransferConfirmCanvas::GetTransferResult(const EquipData& equipData, const EquipData& materialEquipData) {
    // Each pair is inner grade, then level. The tool that receives comes first and the material
    // second; swapping them would turn the transfer round.
    return TransferredLevel(TableDataManager::instance(),
                            {equipData.cachedEquipTableData()->innerGrade, equipData.enhanceLevel},
                            {materialEquipData.cachedEquipTableData()->innerGrade, materialEquipData.enhanceLevel});
}

void EquipTransferConfirmCanvas::ShowCanvas(const EquipDataPtr& equipData, int price) {
    _price = price;
    _material = EquipInfoGrowthCanvas::instance().selectedEquipData();
    // With no material selected the canvas hides itself here, before the lines below dereference
    // it.
    if (!_material) return object().SetActive(false);
    // Asked once and kept, so that the request and the later RefreshAltar go by the same answer.
    _needEquip = TimeSpaceData::instance().IsEquipped(*_material);
    _targetEnhanceLevel = GetTransferResult(*equipData, *_material);
    ShowQuestion(equipData, price);

    materialEquipListItem->Initialize(_material);
    materialEquipListItem->equippedText->SetActive(_needEquip);
    materialMainStatusText->text = AttackText(_material);
    materialMainStatusGauge->Show(_material->GetMainStatusRatio());
    materialMainStatusMaxText->text = MaxText(*_material);

    // The attack before the transfer, kept as the start of the gain: with 1,200 here and 1,350
    // afterwards, GetOutcome shows the way between the two.
    _lastAttack = LeaderAttackWith(equipData);
    equipListItem->ShowEnhanceLevel(_targetEnhanceLevel);
    // Level and attack are a preview made on a copy, while the gauge and the maximum below come
    // from the tool as it is now.
    mainStatusText->text = AttackText(Sharpened(*equipData, _targetEnhanceLevel));
    mainStatusGauge->Show(equipData->GetMainStatusRatio());
    mainStatusMaxText->text = MaxText(*equipData);

    successObject->SetActive(false);
    ShowResultStatus(_lastAttack);
}

void EquipTransferConfirmCanvas::OnClickOkButton() {
    // Everything is captured by value, so the request does not depend on members that another
    // ShowCanvas would overwrite, and the shared pointers keep both tools alive until it is sent.
    PresentWhileSending(standbyEffectPrefab, [item = equipData(), material = _material, level = _targetEnhanceLevel,
                                              price = _price, needEquip = _needEquip](Action received) {
        PlayFabApiManager::instance().RequestTransfer(item, level, material, price, needEquip, std::move(received));
    });
}

EquipConfirmCanvasBase::Outcome EquipTransferConfirmCanvas::GetOutcome() {
    RefreshAltar(_needEquip);
    // Undoes the hiding in ShowCanvas; as the first step it comes before the level and the gain.
    Outcome outcome{successEffectPrefab, 1.5f, {{[this] { successObject->SetActive(true); }}}, ""};
    AddLevelStep(outcome.steps, enhanceTweenAnimation);
    // The second attack is measured here and not in ShowCanvas, because it has to include the
    // transferred level.
    AddGainSteps(outcome.steps, _lastAttack, LeaderAttackWith(equipData()));
    return outcome;
}
