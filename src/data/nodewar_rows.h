#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A level of the NodeWar.
struct NodeWarTableData {
    int level = 0;
    int firstRewardDiamond = 0;  ///< for the first clear
    int firstRewardGold = 0;
    int repeatRewardGold = 0;
    float standardHp = 0;
    float standardAtk = 0;
    std::vector<std::string> environmentSetting;
    std::vector<std::string> addPlane;  ///< floor pieces; one is drawn

    RowKey Key() const { return {level}; }
    void Describe(Columns& columns);
};

/// A kind of monster that comes up in the NodeWar.
struct NodeWarSpawnTableData {
    std::string monsterId;
    int fixedLevel = 0;      ///< 0 for rows that go by the last digit of the level
    int oneLevel = 0;        ///< that digit
    int minStep = 0;         ///< phase from which it comes, 1 to 3
    float firstWaiting = 0;  ///< seconds into the phase
    float spawnChance = 0;
    float spawnPeriod = 0;
    float lastSpawnPeriod = 0;  ///< while more monsters come than usual
    int maxCount = 0;
    int lastMaxCount = 0;
    bool totalMax = false;  ///< counts towards the common limit, not its own

    RowKey Key() const { return {monsterId}; }
    void Describe(Columns& columns);
};

/// The timed traps of the NodeWar.
struct NodeWarTrapTableData {
    std::string trapId;
    int fixedLevel = 0;  ///< 0 for rows that go by the last digit of the level
    int oneLevel = 0;    ///< that digit
    float firstWaiting = 0;
    float minPeriodStepOne = 0;
    float maxPeriodStepOne = 0;
    float minPeriodStepTwo = 0;
    float maxPeriodStepTwo = 0;
    float trapNoSpawnRange = 0;  ///< distance that traps keep from each other

    void Describe(Columns& columns);
};
