/*
 * Spawns traps at random places inside the camera's cached quad. InitializeTrap() takes the timing
 * from the table row and has to run before UpdateTrap(), which counts down the first waiting time,
 * then one period after another. A place must be clear of other traps and lie on walkable ground.
 * Stop() ends the spawning and the traps that stand.
 */
#include "game/run/chapter_traps.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/monster_actor.h"

namespace {

/// Nobody walks further, and nothing should hurt there.
bool IsWithinArena(const Vec3& place) {
    constexpr float kTrap = 1.1f, kExact = 0.3f;
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    // The mesh is that of the first living monster, or of agent type 0 when none lives. Without a
    // mesh every place passes.
    const int walker = monsters.empty() ? 0 : GetAgentTypeID(*monsters.front());
    if (!Navigation::HasMesh(walker)) return true;
    // The middle and four points 1.1 around it must each find the mesh within 0.3, so a trap that
    // would jut over the edge is refused.
    for (const Vec3& way : {Vec3(0), kForward, -kForward, kRight, -kRight})
        if (Vec3 found; !Navigation::SamplePosition(place + way * kTrap, kExact, walker, found)) return false;
    return true;
}

}  // namespace

void ChapterTraps::InitializeTrap() {
    const StageManager& stage = StageManager::instance();
    const ChapterTrapTableData* row = TableDataManager::instance().FindChapterTrapTableData(
        stage.playChapter, stage.playStage == stage.GetCurrentMaxStage());
    _enableTrap = row;
    if (!row) return;
    _trapFirstWaitingRemainTime = row->firstWaiting;
    // At zero the first trap is due in the first update after the waiting time.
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
    // The prefab may still be loading, or all tries may have failed; either way it is tried again
    // about a second later.
    if (!prefab || !GetTrapSpawnPosition(position)) {
        _trapSpawnRemainTime += 1;
        return;
    }
    // A place outside the arena brings no trap but still uses up the period.
    if (IsWithinArena(position)) BattleInstanceManager::instance().GetCachedObject(prefab, position, kNoRotation);
    // Adding keeps the overshoot: at -0.02 a drawn period of 4 leaves 3.98.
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
        // The place is overwritten by each try, so after a false it holds the last refused one.
        if (!NodeWarTrap::IsExistInRange(position, _trapNoSpawnRange)) return true;
    }
    return false;
}
