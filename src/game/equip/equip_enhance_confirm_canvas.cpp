/*
 * Asks whether the picked materials are to be spent on a tool, then rolls, sends and presents the
 * result. ShowCanvas notes the leader's attack and the number of materials before anything
 * changes. The click on OK makes the roll and keeps it in _roll, and the request carries its
 * level, price and materials. GetOutcome reads the same roll afterwards to choose effects and
 * steps, and measures the gain against the noted attack.
 */
#include "game/equip/equip_enhance_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/leader_score.h"
#include "game/showcase/growing_number.h"

void EquipEnhanceConfirmCanvas::Describe(Fields& fields) {
    EquipConfirmCanvasBase::Describe(fields);
    using E = EquipEnhanceConfirmCanvas;
    fields.Add<&E::increaseAtkText, &E::materialCountText, &E::standbyEffectPrefab, &E::successEffectPrefab,
               &E::failureEffectPrefab, &E::successObject, &E::failureObject, &E::successCountText,
               &E::enhanceTweenAnimation, &E::OnClickOkButton>();
}

void EquipEnhanceConfirmCanvas::ShowCanvas(const EquipDataPtr& equipData, int price) {
    ShowQuestion(equipData, price);
    // Taken before the request, since GetOutcome sets it against the attack with the enhanced
    // tool.
    _lastAttack = LeaderAttackWith(equipData);
    _materialCount = int(EquipInfoGrowthCanvas::instance().listMultiSelectEquipData().size());
    const int next = equipData->GetMainStatusDisplayByEnhance(equipData->enhanceLevel + 1);
    const int now = equipData->GetMainStatusDisplayByEnhance(equipData->enhanceLevel);
    // Only the step from this level to the next is counted: a main status of 120 now and 126 at
    // the next level gives 6.
    const HeroGrowth growth = LeaderGrowthBySharpening(*equipData, float(next - now));
    SetLocalizedText(increaseAtkText, growth.HitsHarder() > 0 ? GetString("EquipUI_EachLevel", growth.HitsHarder())
                                                              : GetString("EquipUI_HardlyMore"));
    materialCountText->text = std::to_string(_materialCount);
    successObject->SetActive(false);
    failureObject->SetActive(false);
    ShowResultStatus(_lastAttack);
}

void EquipEnhanceConfirmCanvas::OnClickOkButton() {
    std::vector<EquipDataPtr> materials = EquipInfoGrowthCanvas::instance().listMultiSelectEquipData();
    _roll = RollEnhance(*equipData(), materials);
    // The roll may need fewer tools than were picked: with 5 picked and 3 used, the first three
    // are sent. The list is a copy, so the picked ones stay as they are on the screen behind.
    materials.resize(std::size_t(_roll.used));
    PresentWhileSending(standbyEffectPrefab, [item = equipData(), roll = _roll, materials](Action received) {
        PlayFabApiManager::instance().RequestEnhance(item, roll.level, materials, roll.price, std::move(received));
    });
}

EquipConfirmCanvasBase::Outcome EquipEnhanceConfirmCanvas::GetOutcome() {
    Outcome outcome{successEffectPrefab, 1.5f};
    // Without a single success there is no level or gain to present, so this returns before the
    // altar is refreshed.
    if (_roll.successCount == 0) {
        outcome.effectPrefab = failureEffectPrefab;
        outcome.steps.push_back({[this] { failureObject->SetActive(true); }});
        return outcome;
    }
    RefreshAltar(false);
    outcome.steps.push_back({[this] {
        successCountText->text = std::to_string(_roll.successCount);
        successObject->SetActive(true);
    }});
    AddLevelStep(outcome.steps, enhanceTweenAnimation);
    AddGainSteps(outcome.steps, _lastAttack, LeaderAttackWith(equipData()));
    // With 5 picked and 3 used, the player is told that some come back.
    if (_roll.used < _materialCount) outcome.returnedId = "EquipUI_ReturnForMax";
    return outcome;
}
