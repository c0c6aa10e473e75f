/*
 * Places traps around the player at random intervals for as long as a walk lasts. SelectLevel must
 * come first, as it picks the prefab and the intervals from the table; without a prefab UpdateTrap
 * does nothing. UpdateTrap then counts down frame by frame, first the waiting time and then the
 * time to the next trap, and looks for a free place when that has run out. The phase decides which
 * interval holds and whether the exit has to be kept clear.
 */
#include "game/nodewar/node_war_traps.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"

namespace {

constexpr float kTrapSpawnDistance = 24;

}  // namespace

// Changes nothing unless the prefab exists, so a row without one leaves what an earlier row has
// set. Its false also keeps SelectLevel from taking over the row's distance.
bool NodeWarTraps::Take(const NodeWarTrapTableData& row) {
    const Ref<SceneObject> prefab = NodeWarGround::instance().GetTrapPrefab(row.trapId);
    if (!prefab) return false;
    _trapPrefab = prefab;
    _trapFirstWaitingRemainTime = row.firstWaiting;
    _trapSpawnDelay = {row.minPeriodStepOne, row.maxPeriodStepOne};
    _trapSpawnDelayStep2 = {row.minPeriodStepTwo, row.maxPeriodStepTwo};
    return true;
}

/// The last fitting row counts. Levels with rows of their own keep the usual distance between traps.
void NodeWarTraps::SelectLevel(int level) {
    const auto table = TableDataManager::instance().nodeWarTrapTable.dataArray;
    for (const NodeWarTrapTableData& row : table)
        if (row.fixedLevel == level) Take(row);
    // A prefab means that a row for exactly this level was taken, so the general rows are skipped
    // and _trapNoSpawnRange stays as it is.
    if (_trapPrefab) return;
    // Level 17 takes the rows with oneLevel 7, level 20 those with oneLevel 0.
    for (const NodeWarTrapTableData& row : table)
        if (row.fixedLevel == 0 && row.oneLevel == level % 10 && Take(row)) _trapNoSpawnRange = row.trapNoSpawnRange;
}

const NodeWarTraps::Delay& NodeWarTraps::DelayOf(eNodeWarPhase phase) const {
    return phase == eNodeWarPhase::FindSoul ? _trapSpawnDelay : _trapSpawnDelayStep2;
}

void NodeWarTraps::RestartTimer(eNodeWarPhase phase) {
    // Replaces whatever time was left from the former phase. The first waiting time is not touched
    // and still runs out before this one counts.
    _trapSpawnRemainTime = Random::global().Range(DelayOf(phase).min, DelayOf(phase).max);
}

void NodeWarTraps::UpdateTrap(eNodeWarPhase phase) {
    if (phase == eNodeWarPhase::Success || !_trapPrefab) return;
    if (_trapFirstWaitingRemainTime > 0) {
        _trapFirstWaitingRemainTime -= Time::delta();
        return;
    }
    const Delay& delay = DelayOf(phase);
    // Two zeros mean no traps in this phase. Without this line a new one would come nearly every
    // frame.
    if (delay.min == 0 && delay.max == 0) return;
    _trapSpawnRemainTime -= Time::delta();
    if (_trapSpawnRemainTime >= 0) return;
    Vec3 position;
    if (GetTrapSpawnPosition(phase, position)) {
        BattleInstanceManager::instance().GetCachedObject(_trapPrefab, position, kNoRotation);
        // Added to the small negative rest, so that long frames do not stretch the average
        // interval.
        _trapSpawnRemainTime += Random::global().Range(delay.min, delay.max);
    } else {
        // No free place was found: it is tried again about a second later, not in the next frame,
        // as a search can take 25 tries.
        _trapSpawnRemainTime += 1;
    }
}

/// Ahead of the player if possible, else somewhere around.
bool NodeWarTraps::GetTrapSpawnPosition(eNodeWarPhase phase, Vec3& position) const {
    constexpr int kNearTries = 5, kWideTries = 20;
    const Transform& player = BattleInstanceManager::instance().playerActor->transform();
    const auto somewhere = [](float radius) {
        const Vec2 point = Random::global().InsideCircle() * radius;
        return Vec3(point.x, 0, point.y);
    };
    for (int i = 0; i < kNearTries; ++i) {
        // Between 0.5 and 10 ahead, then moved by up to 2 to any side, so that traps do not line
        // up before him.
        position = Flat(player.position() + player.forward() * Random::global().Range(0.5f, 10) + somewhere(2));
        if (IsFree(phase, position)) return true;
    }
    for (int i = 0; i < kWideTries; ++i) {
        position = Flat(player.position()) + somewhere(kTrapSpawnDistance);
        if (IsFree(phase, position)) return true;
    }
    // position holds the last failed try here and must not be used.
    return false;
}

/// Neither near another trap nor where the exit heals.
bool NodeWarTraps::IsFree(eNodeWarPhase phase, const Vec3& position) const {
    if (NodeWarTrap::IsExistInRange(position, _trapNoSpawnRange)) return false;
    // In the first phase, or while there is no exit, only the other traps matter.
    if (phase == eNodeWarPhase::FindSoul || !NodeWarExitArea::Exists()) return true;
    const NodeWarExitArea& exit = NodeWarExitArea::instance();
    // Half the distance between traps is kept from the edge of the healing circle: with a range of
    // 5 and a distance of 12 a trap must lie at least 11 from the exit.
    return Length(Flat(position - exit.transform().position())) >= exit.lastHealAreaRange() + _trapNoSpawnRange * 0.5f;
}
