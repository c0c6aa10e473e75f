/*
 * Ties column names to the fields of the three NodeWar row types: levels, monsters and traps. Each
 * Describe hands its pairs to the given Columns in chained calls, where a name is a plain string
 * that does not follow when the field is renamed.
 */
#include "data/nodewar_rows.h"

#include "data/columns.h"

void NodeWarTableData::Describe(Columns& columns) {
    columns("level", level)("firstRewardDiamond", firstRewardDiamond)("firstRewardGold", firstRewardGold);
    columns("repeatRewardGold", repeatRewardGold)("standardHp", standardHp)("standardAtk", standardAtk);
    // Both fields are lists of texts, each passed whole under one name.
    columns("environmentSetting", environmentSetting)("addPlane", addPlane);
}

void NodeWarSpawnTableData::Describe(Columns& columns) {
    columns("monsterId", monsterId)("fixedLevel", fixedLevel)("oneLevel", oneLevel)("minStep", minStep);
    columns("firstWaiting", firstWaiting)("spawnChance", spawnChance)("spawnPeriod", spawnPeriod);
    columns("lastSpawnPeriod", lastSpawnPeriod)("maxCount", maxCount)("lastMaxCount", lastMaxCount);
    columns("totalMax", totalMax);
}

void NodeWarTrapTableData::Describe(Columns& columns) {
    // Unlike the other two, this row type has no Key().
    columns("trapId", trapId)("fixedLevel", fixedLevel)("oneLevel", oneLevel)("firstWaiting", firstWaiting);
    columns("minPeriodStepOne", minPeriodStepOne)("maxPeriodStepOne", maxPeriodStepOne);
    columns("minPeriodStepTwo", minPeriodStepTwo)("maxPeriodStepTwo", maxPeriodStepTwo);
    columns("trapNoSpawnRange", trapNoSpawnRange);
}
