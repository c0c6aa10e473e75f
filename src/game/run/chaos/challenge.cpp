/*
 * Decides whether the fog before the frontier may go, and takes it away. TryAgain leads to
 * LiftFogOrAsk, which either opens the confirm canvas or goes on to LiftFog. That one sends the
 * request, and the posts are swapped only in its callback.
 */
#include "game/run/chaos/challenge.h"

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "game/account/event_manager.h"
#include "game/account/newest_road.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/run/chaos/chaos_purifier.h"
#include "game/run/gate_pillar.h"

bool IsFogNeedless() {
    const EventManager& events = EventManager::instance();
    const bool isKnown =
        events.IsCompleteServerEvent(EventManager::chaos) || events.IsStandbyServerEvent(EventManager::chaos);
    return GatePillar::LeadsIntoFog() && (!isKnown || LevelForChallenge() == 0);
}

// Needless is not enough: once the free one of the day is used, a chapter that asks gold keeps its
// fog here.
bool LiftsFogAtHome() {
    return IsFogNeedless() && ChaosPurifier::Price() <= 0;
}

void ShowChallengeGatePillar(const Ref<SceneObject>& spawnEffectPrefab) {
    if (GatePillar::IsShown()) GatePillar::instance().object().SetActive(false);
    if (ChaosPurifier::IsShown()) ChaosPurifier::instance().object().SetActive(false);
    StageManager& stage = StageManager::instance();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    for (const Ref<SceneObject>& prefab : {stage.challengeGatePillarPrefab, spawnEffectPrefab})
        battle.GetCachedObject(prefab, stage.currentGatePillarSpawnPosition, kNoRotation);
    stage.ChangeChallengeMode();
}

void TryAgain() {
    if (!GatePillar::LeadsIntoFog()) return GatePillar::SetOut();
    LiftFogOrAsk(LoadNow("FogClears"), &GatePillar::SetOut);
}

void LiftFogOrAsk(const Ref<SceneObject>& spawnEffectPrefab, const Action& then) {
    // Neither the effect nor what was to follow is passed on: the canvas calls LiftFog itself,
    // with its own.
    if (ChaosPurifier::Price() > 0) return UIInstanceManager::instance().ShowCanvasAsync("ChaosPurifierConfirmCanvas");
    LiftFog(0, spawnEffectPrefab, then);
}

void LiftFog(int price, const Ref<SceneObject>& spawnEffectPrefab, const Action& then) {
    // In clear weather nothing is sent, and what was to follow does not run either.
    if (!PlayerData::instance().chaosMode) return;
    // Captured by value, since the references may be gone when the answer comes.
    PlayFabApiManager::instance().RequestPurifyChaos(price, [=] {
        if (!StageManager::Exists()) return;  // the Landing is being built anew
        ShowChallengeGatePillar(spawnEffectPrefab);
        if (then) then();
    });
}
