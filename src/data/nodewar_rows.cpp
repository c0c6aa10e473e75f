#include "data/nodewar_rows.h"

#include "data/columns.h"

void NodeWarTableData::Describe(Columns& columns) {
    columns("level", level)("firstRewardDiamond", firstRewardDiamond)("firstRewardGold", firstRewardGold)
        ("repeatRewardGold", repeatRewardGold)("standardHp", standardHp)("standardAtk", standardAtk)
        ("environmentSetting", environmentSetting)("addPlane", addPlane);
}

void NodeWarSpawnTableData::Describe(Columns& columns) {
    columns("monsterId", monsterId)("fixedLevel", fixedLevel)("oneLevel", oneLevel)("minStep", minStep)
        ("firstWaiting", firstWaiting)("spawnChance", spawnChance)("spawnPeriod", spawnPeriod)
        ("lastSpawnPeriod", lastSpawnPeriod)("maxCount", maxCount)("lastMaxCount", lastMaxCount)("totalMax", totalMax);
}

void NodeWarTrapTableData::Describe(Columns& columns) {
    columns("trapId", trapId)("fixedLevel", fixedLevel)("oneLevel", oneLevel)("firstWaiting", firstWaiting)
        ("minPeriodStepOne", minPeriodStepOne)("maxPeriodStepOne", maxPeriodStepOne)
        ("minPeriodStepTwo", minPeriodStepTwo)("maxPeriodStepTwo", maxPeriodStepTwo)
        ("trapNoSpawnRange", trapNoSpawnRange);
}
