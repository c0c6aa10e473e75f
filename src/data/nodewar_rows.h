#pragma once
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// A level of the NodeWar.
struct NodeWarTableData {
    int level = 0;
    int firstRewardDiamond = 0;
    int firstRewardGold = 0;
    int repeatRewardGold = 0;
    float standardHp = 0;
    float standardAtk = 0;
    std::vector<std::string> environmentSetting;
    std::vector<std::string> addPlane;

    auto Key() const { return std::tie(level); }
    void Describe(Columns& columns);
};

/// A kind of monster that comes up in the NodeWar.
struct NodeWarSpawnTableData {
    std::string monsterId;
    int fixedLevel = 0;
    int oneLevel = 0;
    int minStep = 0;
    float firstWaiting = 0;
    float spawnChance = 0;
    float spawnPeriod = 0;
    float lastSpawnPeriod = 0;
    int maxCount = 0;
    int lastMaxCount = 0;
    bool totalMax = false;

    auto Key() const { return std::tie(monsterId); }
    void Describe(Columns& columns);
};

/// The timed traps of the NodeWar.
struct NodeWarTrapTableData {
    std::string trapId;
    int fixedLevel = 0;
    int oneLevel = 0;
    float firstWaiting = 0;
    float minPeriodStepOne = 0;
    float maxPeriodStepOne = 0;
    float minPeriodStepTwo = 0;
    float maxPeriodStepTwo = 0;
    float trapNoSpawnRange = 0;

    void Describe(Columns& columns);
};
