#include "game/run/chapter_traps.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/field/stage_manager.h"

void ChapterTraps::InitializeTrap() {
    const StageManager& stage = StageManager::instance();
    const ChapterTrapTableData* row = TableDataManager::instance().FindChapterTrapTableData(
        stage.playChapter, stage.playStage == stage.GetCurrentMaxStage());
    _enableTrap = row;
    if (!row) return;
    _trapFirstWaitingRemainTime = row->firstWaiting;
    _trapSpawnRemainTime = 0;
    _trapSpawnDelayMin = row->minPeriod;
    _trapSpawnDelayMax = row->maxPeriod;
    _trapNoSpawnRange = row->trapNoSpawnRange;
    _trapPrefab = AddressableAssetLoadManager::GetAddressableGameObject(row->trapAddress);
}

void ChapterTraps::UpdateTrap() {
    if (!_enableTrap) return;
    if (_trapFirstWaitingRemainTime > 0) {
        _trapFirstWaitingRemainTime -= Time::delta();
        return;
    }
    _trapSpawnRemainTime -= Time::delta();
    if (_trapSpawnRemainTime >= 0) return;
    Vec3 position(0);
    const Ref<SceneObject> prefab = _trapPrefab.Result();
    if (!prefab || !GetTrapSpawnPosition(position)) {
        _trapSpawnRemainTime += 1;
        return;
    }
    BattleInstanceManager::instance().GetCachedObject(prefab, position, kNoRotation);
    _trapSpawnRemainTime += Random::global().Range(_trapSpawnDelayMin, _trapSpawnDelayMax);
}

void ChapterTraps::Stop() {
    _enableTrap = false;
    NodeWarTrap::EndAll();
}

bool ChapterTraps::GetTrapSpawnPosition(Vec3& position) {
    const CustomFollowCamera& camera = CustomFollowCamera::instance();
    constexpr int kTries = 20;
    for (int i = 0; i < kTries; ++i) {
        position = {Random::global().Range(camera.cachedQuadLeft(), camera.cachedQuadRight()), 0,
                    Random::global().Range(camera.cachedQuadDown(), camera.cachedQuadUp())};
        if (!NodeWarTrap::IsExistInRange(position, _trapNoSpawnRange)) return true;
    }
    return false;
}
