#include "data/stage_rows.h"

#include "data/columns.h"

void ChapterTableData::Describe(Columns& columns) {
    columns("chapter", chapter)("maxStage", maxStage)("maxChaosStage", maxChaosStage)
        ("suggestedPowerLevel", suggestedPowerLevel)("suggestedMaxPowerLevel", suggestedMaxPowerLevel)
        ("standardPowerLevel", standardPowerLevel)("nameId", nameId)("descriptionId", descriptionId)
        ("revertDropId", revertDropId)("noneRevertDropId", noneRevertDropId)("purifyGold", purifyGold)
        ("chapterMusic", chapterMusic)("normalEliteAtkRate", normalEliteAtkRate)("bossEliteHpRate", bossEliteHpRate);
}

void StageTableData::Describe(Columns& columns) {
    columns("chapter", chapter)("stage", stage)("standardHp", standardHp)("standardAtk", standardAtk)
        ("environmentSetting", environmentSetting)("stagePenaltyId", stagePenaltyId)
        ("penaltyRepresentative", penaltyRepresentative)("repreParameter", repreParameter)("chaos", chaos)
        ("overridingMap", overridingMap)("grouping", grouping)("swap", swap)("firstFixedMap", firstFixedMap)
        ("addRandomMap", addRandomMap)("mapSetId", mapSetId)("stageCount", stageCount)("stageType", stageType)
        ("defaultNormalDropId", defaultNormalDropId)("defaultBossDropId", defaultBossDropId)
        ("bossHpRatioPer1Line", bossHpRatioPer1Line)("spDecreasePeriod", spDecreasePeriod)
        ("initialDropSpAdjustment", initialDropSpAdjustment)("dropHeartAdjustment", dropHeartAdjustment)
        ("dropExpAdjustment", dropExpAdjustment)("createEliteRate", createEliteRate)("fastClearLimit", fastClearLimit);
}

void MapTableData::Describe(Columns& columns) {
    columns("mapId", mapId)("plane", plane)("ground", ground)("wall", wall)("spawnFlag", spawnFlag)
        ("dropExpAdd", dropExpAdd)("portalFlag", portalFlag)("bossName", bossName)("nameId", nameId)
        ("descriptionId", descriptionId)("suggestedActorId", suggestedActorId);
}

void MapSetTableData::Describe(Columns& columns) {
    columns("mapSetId", mapSetId)("normalMonsterMapEarly", normalMonsterMapEarly)("angelMap", angelMap)
        ("normalMonsterMapLate", normalMonsterMapLate)("rightBeforeBossMap", rightBeforeBossMap)("bossMap", bossMap);
}

void StagePenaltyTableData::Describe(Columns& columns) {
    columns("stagePenaltyId", stagePenaltyId)("affectorValueId", affectorValueId)("penaltyName", penaltyName)
        ("nameParameter", nameParameter)("penaltyMindText", penaltyMindText)("mindParameter", mindParameter);
}

void StageExpTableData::Describe(Columns& columns) {
    columns("level", level)("requiredExp", requiredExp)("requiredAccumulatedExp", requiredAccumulatedExp);
}

void ChapterTrapTableData::Describe(Columns& columns) {
    columns("trapAddress", trapAddress)("chapter", chapter)("last", last)("firstWaiting", firstWaiting)
        ("minPeriod", minPeriod)("maxPeriod", maxPeriod)("trapNoSpawnRange", trapNoSpawnRange);
}
