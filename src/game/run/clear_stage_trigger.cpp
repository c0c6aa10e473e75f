/*
 * Two triggers that each react once to somebody of the player's side: one reports the stage as
 * cleared to BattleManager, the other puts away the drag guide. Both set their flag from the save
 * when enabled, so in a stage loaded as already cleared neither reacts.
 */
#include "game/run/clear_stage_trigger.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/client_save_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/player_side.h"

void ClearStageTrigger::OnEnabled() {
    _spawnedGatePillar = ClientSaveData::instance().IsLoadingClearedStage();
}

void ClearStageTrigger::OnTriggerEnter(Collider& other) {
    // Early in the tutorial the battle may not be there yet; whoever stands here is noticed then.
    if (_spawnedGatePillar || !BattleManager::Exists() || !FindPlayerSideActor(other)) return;
    // Set before the call, so that a further contact cannot clear the stage twice.
    _spawnedGatePillar = true;
    BattleManager::instance().OnClearStage();
}

void ClearStageSubTrigger::OnEnabled() {
    _checkedTrigger = ClientSaveData::instance().IsLoadingClearedStage();
    if (_checkedTrigger) return;
    AddressableAssetLoadManager::GetAddressableGameObject("DragGuideCanvas",
                                                          Bind([this](const Ref<SceneObject>& prefab) {
                                                              // The prefab can arrive after the player has walked
                                                              // in or the trigger was disabled; then no guide is
                                                              // made.
                                                              if (activeAndEnabled() && !_checkedTrigger)
                                                                  _dragGuideCanvasObject = Instantiate(prefab);
                                                          }));
}

void ClearStageSubTrigger::OnTriggerEnter(Collider& other) {
    if (_checkedTrigger || !FindPlayerSideActor(other)) return;
    _checkedTrigger = true;
    if (_dragGuideCanvasObject) _dragGuideCanvasObject->SetActive(false);
}

void ClearStageSubTrigger::OnDisabled() {
    // Empty if the prefab never arrived in time.
    if (_dragGuideCanvasObject) _dragGuideCanvasObject->SetActive(false);
}
