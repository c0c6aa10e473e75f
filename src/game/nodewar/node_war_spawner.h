#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "game/nodewar/node_war_phase.h"

struct NodeWarSpawnTableData;

/// Lets monsters come from all sides, as the rows of the level say, and takes those away that the player has left
/// behind.
class NodeWarSpawner {
public:
    void SelectLevel(int level);
    void UpdateSpawnMonster(eNodeWarPhase phase, double phaseStartTime);
    void UpdateMonsterDistance() const;
    /// One that counts has died or was taken away.
    void OnDieMonster(const std::string& monsterId);

    bool IsAnyAlive() const;
    /// How many of that kind there are, compared with how many there may be.
    float GetSpawnCountRate(const std::string& monsterId) const;

private:
    struct Row {
        const NodeWarSpawnTableData* data;
        float remainTime = 0;
    };

    /// The exit needs the last ones: more come, and faster.
    static bool monsterSpawnBoosted();
    static int TotalMaxCount();
    bool IsRoomFor(const NodeWarSpawnTableData& row) const;
    int& AliveCountOf(const NodeWarSpawnTableData& row);
    static bool SpawnMonster(const std::string& monsterId);

    std::vector<Row> _listCurrentNodeWarSpawnTableData;
    std::unordered_map<std::string, int> _dicAliveMonsterCount;  // of rows with a limit of their own
    int _totalAliveMonsterCount = 0;                             // of all others
};
