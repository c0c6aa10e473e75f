#include "game/run/chaos/challenge.h"

#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/run/chaos/chaos_purifier.h"
#include "game/run/gate_pillar.h"

bool IsNearlyWon(int chapter, int lampsLit) {
    constexpr int kNear = 3;
    return lampsLit + kNear >= StageManager::GetMaxStage(chapter, false);
}

int LevelForChallenge() {
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter;
    return IsNearlyWon(chapter, player.highestClearStage) ? 0 : player.LevelToGrowTo(chapter);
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

void LiftFog(int price, const Ref<SceneObject>& spawnEffectPrefab, const Action& then) {
    if (!PlayerData::instance().chaosMode) return;
    PlayFabApiManager::instance().RequestPurifyChaos(price, [=] {
        ShowChallengeGatePillar(spawnEffectPrefab);
        if (then) then();
    });
}
