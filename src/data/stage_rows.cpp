/*
 * Ties the columns of chapters, stages, maps, penalties, experience and traps to their rows. Each
 * Describe only pairs names with fields; nothing is checked or computed here. The tables refer to
 * each other by value: a stage carries the number of its chapter and the ids of its map sets and
 * penalties, which are the keys of those rows.
 */
#include "data/stage_rows.h"

#include "data/columns.h"

// The power levels are separate columns, and none is derived from another here, so a change to one
// in the table leaves the others as they are.
void ChapterTableData::Describe(Columns& columns) {
    columns("chapter", chapter)("maxStage", maxStage)("maxChaosStage", maxChaosStage);
    columns("suggestedPowerLevel", suggestedPowerLevel)("suggestedMaxPowerLevel", suggestedMaxPowerLevel);
    columns("winningPowerLevel", winningPowerLevel)("fairPowerLevel", fairPowerLevel);
    columns("arrivalPowerLevel", arrivalPowerLevel);
    columns("standardPowerLevel", standardPowerLevel)("nameId", nameId)("descriptionId", descriptionId);
    columns("revertDropId", revertDropId)("noneRevertDropId", noneRevertDropId)("purifyGold", purifyGold);
    columns("chestGold", chestGold)("chestDiamond", chestDiamond);
    columns("chapterMusic", chapterMusic)("normalEliteAtkRate", normalEliteAtkRate)("bossEliteHpRate", bossEliteHpRate);
}

// The key is chapter, stage and chaos, the last as 0 or 1. Stage 3 of chapter 2 can thus have two
// rows, (2, 3, 0) for clear weather and (2, 3, 1) for chaos.
void StageTableData::Describe(Columns& columns) {
    columns("chapter", chapter)("stage", stage)("standardHp", standardHp)("standardAtk", standardAtk);
    columns("environmentSetting", environmentSetting)("stagePenaltyId", stagePenaltyId);
    columns("penaltyRepresentative", penaltyRepresentative)("repreParameter", repreParameter)("chaos", chaos);
    columns("overridingMap", overridingMap)("grouping", grouping)("swap", swap)("firstFixedMap", firstFixedMap);
    columns("addRandomMap", addRandomMap)("mapSetId", mapSetId)("stageCount", stageCount)("stageType", stageType);
    columns("defaultNormalDropId", defaultNormalDropId)("defaultBossDropId", defaultBossDropId);
    columns("bossHpRatioPer1Line", bossHpRatioPer1Line)("spDecreasePeriod", spDecreasePeriod);
    columns("initialDropSpAdjustment", initialDropSpAdjustment)("dropHeartAdjustment", dropHeartAdjustment);
    columns("dropExpAdjustment", dropExpAdjustment)("createEliteRate", createEliteRate);
    columns("fastClearLimit", fastClearLimit);
}

void MapTableData::Describe(Columns& columns) {
    columns("mapId", mapId)("plane", plane)("ground", ground)("wall", wall)("spawnFlag", spawnFlag);
    columns("dropExpAdd", dropExpAdd)("portalFlag", portalFlag)("bossName", bossName)("nameId", nameId);
    columns("descriptionId", descriptionId)("suggestedActorId", suggestedActorId)("folk", folk)("group", group);
}

// The five lists follow the order of eStageType: a stage of type 0 belongs to
// normalMonsterMapEarly, one of type 4 to bossMap.
void MapSetTableData::Describe(Columns& columns) {
    columns("mapSetId", mapSetId)("normalMonsterMapEarly", normalMonsterMapEarly)("angelMap", angelMap);
    columns("normalMonsterMapLate", normalMonsterMapLate)("rightBeforeBossMap", rightBeforeBossMap)("bossMap", bossMap);
}

void StagePenaltyTableData::Describe(Columns& columns) {
    columns("stagePenaltyId", stagePenaltyId)("affectorValueId", affectorValueId)("penaltyName", penaltyName);
    columns("nameParameter", nameParameter)("penaltyMindText", penaltyMindText)("mindParameter", mindParameter);
}

// The sum is read, not added up: if level 2 takes 10 and level 3 takes 15, the row of level 3 must
// say 15 and 25.
void StageExpTableData::Describe(Columns& columns) {
    columns("level", level)("requiredExp", requiredExp)("requiredAccumulatedExp", requiredAccumulatedExp);
}

// Found by chapter and last: in chapter 5 the key is (5, 1) for the last stage and (5, 0) for the
// others.
void ChapterTrapTableData::Describe(Columns& columns) {
    columns("trapAddress", trapAddress)("chapter", chapter)("last", last)("firstWaiting", firstWaiting);
    columns("minPeriod", minPeriod)("maxPeriod", maxPeriod)("trapNoSpawnRange", trapNoSpawnRange);
}
