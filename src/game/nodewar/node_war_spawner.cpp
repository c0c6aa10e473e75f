/*
 * Fills the level with monsters around the player and clears away those he has left behind.
 * SelectLevel picks the table rows of a level, and UpdateSpawnMonster then runs a timer for each
 * row that places a monster when chance and the limits allow it. A row counts its living monsters
 * either in one shared total or under its monster id, and OnDieMonster lowers the same counters
 * that spawning raises. The questions at the end are answered from these counters, not from the
 * scene.
 */
#include "game/nodewar/node_war_spawner.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_processor.h"

namespace {

constexpr int kDefaultMonsterMaxCount = 47;
constexpr int kLastMonsterMaxCount = 55;
// Measured along the ground. A monster at exactly this distance still stays.
constexpr float kMonsterValidDistance = 22;

/// Those who walk meet monsters ahead of them, others from any side.
Vec3 ChooseDirection(const PlayerActor& player) {
    // A walking player meets them within 30 degrees to either side of where he faces. Height is
    // dropped first, so the result lies flat and has length 1.
    if (player.actionController->mecanimState->IsState(eMecanimState::Move))
        return Normalize(Euler(0, Random::global().Range(-30, 30), 0) * Flat(player.transform().forward()));
    const Vec2 direction = Random::global().OnCircle();
    return {direction.x, 0, direction.y};
}

}  // namespace

// Rows made for exactly this level win. Without them the last digit decides: level 23 takes the
// rows with oneLevel 3, level 20 those with oneLevel 0.
void NodeWarSpawner::SelectLevel(int level) {
    const auto table = TableDataManager::instance().nodeWarSpawnTable.dataArray;
    const auto addRows = [&](auto isWanted) {
        for (const NodeWarSpawnTableData& row : table)
            if (isWanted(row)) _listCurrentNodeWarSpawnTableData.push_back({&row});
    };
    addRows([=](const NodeWarSpawnTableData& row) { return row.fixedLevel == level; });
    if (_listCurrentNodeWarSpawnTableData.empty())
        addRows([=](const NodeWarSpawnTableData& row) { return row.fixedLevel == 0 && row.oneLevel == level % 10; });
    _totalAliveMonsterCount = 0;
}

// ---- They come

bool NodeWarSpawner::monsterSpawnBoosted() {
    // Existence is asked first because instance() may only be used once there is an exit.
    return NodeWarExitArea::Exists() && NodeWarExitArea::instance().AvailableLastCount() &&
           NodeWarExitArea::instance().IsInHealAreaRange();
}

int NodeWarSpawner::TotalMaxCount() {
    return monsterSpawnBoosted() ? kLastMonsterMaxCount : kDefaultMonsterMaxCount;
}

void NodeWarSpawner::UpdateSpawnMonster(eNodeWarPhase phase, double phaseStartTime) {
    if (phase == eNodeWarPhase::Success) return;
    // firstWaiting counts from the start of the current phase, so a row allowed in several phases
    // waits anew in each.
    const double phaseTime = Time::now() - phaseStartTime;
    for (Row& row : _listCurrentNodeWarSpawnTableData) {
        const NodeWarSpawnTableData& data = *row.data;
        if (int(phase) < data.minStep || phaseTime < data.firstWaiting) continue;
        row.remainTime -= Time::delta();
        if (row.remainTime > 0) continue;
        // The period is added, not set, so that the overshoot of a frame is not lost: at -0.02
        // with a period of 2 the next wait is 1.98. A try that fails by chance or for lack of room
        // uses up its period too.
        row.remainTime += monsterSpawnBoosted() ? data.lastSpawnPeriod : data.spawnPeriod;
        // SpawnMonster comes last because it acts; the count rises only when a monster really was
        // placed.
        if (Random::global().Value() <= data.spawnChance && IsRoomFor(data) && SpawnMonster(data.monsterId))
            ++AliveCountOf(data);
    }
}

bool NodeWarSpawner::IsRoomFor(const NodeWarSpawnTableData& row) const {
    if (row.totalMax) return _totalAliveMonsterCount < TotalMaxCount();
    // Looked up with find, since this method is const and must not add an entry. No entry means
    // none has come yet, so there is room.
    const auto found = _dicAliveMonsterCount.find(row.monsterId);
    return found == _dicAliveMonsterCount.end() ||
           found->second < (monsterSpawnBoosted() ? row.lastMaxCount : row.maxCount);
}

// The entry of a kind is created with 0 on first use. The result is a reference, so the caller
// changes the counter itself.
int& NodeWarSpawner::AliveCountOf(const NodeWarSpawnTableData& row) {
    return row.totalMax ? _totalAliveMonsterCount : _dicAliveMonsterCount[row.monsterId];
}

bool NodeWarSpawner::SpawnMonster(const std::string& monsterId) {
    const Ref<SceneObject> prefab = NodeWarGround::instance().GetMonsterPrefab(monsterId);
    // Without a prefab nothing comes, and the false keeps the caller from counting it.
    if (!prefab) return false;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const PlayerActor& player = *battle.playerActor;
    const float distance = Random::global().Range(1, 1.1f) * NodeWarProcessor::SpawnDistance;
    battle.GetCachedObject(prefab, player.transform().position() + ChooseDirection(player) * distance, kNoRotation);
    return true;
}

// ---- They go

void NodeWarSpawner::OnDieMonster(const std::string& monsterId) {
    // The row that the table finds for this id decides which counter goes down. Ids without a row
    // were never counted here and change nothing.
    const NodeWarSpawnTableData* row = TableDataManager::instance().FindNodeWarSpawnTableData(monsterId);
    if (!row) return;
    if (row->totalMax)
        --_totalAliveMonsterCount;
    else if (const auto found = _dicAliveMonsterCount.find(monsterId); found != _dicAliveMonsterCount.end())
        --found->second;
}

/// One a frame is enough.
void NodeWarSpawner::UpdateMonsterDistance() const {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Vec3 position = battle.playerActor->transform().position();
    for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList()) {
        // Squares are compared to save the root: 22 becomes 484.
        if (!monster->countsAsEnemy() || SquaredLength(Flat(monster->transform().position() - position)) <=
                                             kMonsterValidDistance * kMonsterValidDistance)
            continue;
        // A Ref of its own keeps hold of the monster while it is switched off. Returning at once
        // also means the loop never goes on over a list that these calls may have changed.
        const Ref<MonsterActor> left = monster;
        left->DisableForNodeWar();
        return left->object().SetActive(false);
    }
}

// ---- Questions

bool NodeWarSpawner::IsAnyAlive() const {
    return _totalAliveMonsterCount > 0 || std::any_of(_dicAliveMonsterCount.begin(), _dicAliveMonsterCount.end(),
                                                      [](const auto& count) { return count.second > 0; });
}

float NodeWarSpawner::GetSpawnCountRate(const std::string& monsterId) const {
    for (const Row& row : _listCurrentNodeWarSpawnTableData) {
        if (row.data->monsterId != monsterId) continue;
        // With 20 alive this gives 20 / 47, about 0.43, and 20 / 55, about 0.36, while the
        // spawning is boosted.
        if (row.data->totalMax) return float(_totalAliveMonsterCount) / float(TotalMaxCount());
        if (const auto found = _dicAliveMonsterCount.find(monsterId); found != _dicAliveMonsterCount.end())
            return float(found->second) / float(TotalMaxCount());
    }
    return 0;
}
