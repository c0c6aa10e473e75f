#include "data/tables.h"

#include "data/read_rows.h"

namespace {

/// Pity tables rise from row to row, so the last one that is reached counts.
template <class Row>
float LastReached(const Table<Row>& table, int count, float Row::*value) {
    for (std::size_t i = table.dataArray.size(); i-- > 0;)
        if (table.dataArray[i].accumulateMin <= count) return table.dataArray[i].*value;
    return 0;
}

}  // namespace

TableSet LoadTables(const std::string& folder, std::vector<std::string>& problems) {
    return LoadTables([&](const std::string& name) { return folder + '/' + name; }, problems);
}

TableSet LoadTables(const std::function<std::string(const std::string&)>& fileOf, std::vector<std::string>& problems) {
    TableSet set;
    const auto load = [&]<class Row>(Table<Row>& table, const std::string& name) {
        table = ReadRows<Row>(fileOf(name + ".csv"), problems);
    };
    load(set.actionTable, "ActionTable");
    load(set.controlTable, "ControlTable");
    load(set.affectorValueTable, "AffectorValueTable");
    load(set.affectorValueLevelTable, "AffectorValueLevelTable");
    load(set.actorStateTable, "ActorStateTable");
    load(set.stageTable, "StageTable");
    load(set.mapTable, "MapTable");
    load(set.chapterTable, "ChapterTable");
    load(set.mapSetTable, "MapSetTable");
    load(set.stagePenaltyTable, "StagePenaltyTable");
    load(set.monsterTable, "MonsterTable");
    load(set.actorTable, "ActorTable");
    load(set.powerLevelTable, "PowerLevelTable");
    load(set.skillTable, "SkillTable");
    load(set.skillLevelTable, "SkillLevelTable");
    load(set.conditionValueTable, "ConditionValueTable");
    load(set.levelPackTable, "LevelPackTable");
    load(set.levelPackLevelTable, "LevelPackLevelTable");
    load(set.globalConstantFloatTable, "GlobalConstantFloatTable");
    load(set.globalConstantIntTable, "GlobalConstantIntTable");
    load(set.globalConstantStringTable, "GlobalConstantStringTable");
    load(set.dropTable, "DropTable");
    load(set.equipTable, "EquipTable");
    load(set.innerGradeTable, "InnerGradeTable");
    load(set.optionTable, "OptionTable");
    load(set.enhanceTable, "EnhanceTable");
    load(set.transferTable, "TransferTable");
    load(set.remainTable, "RemainTable");
    load(set.notStreakTable, "NotStreakTable");
    load(set.notCharTable, "NotCharTable");
    load(set.notLegendCharTable, "NotLegendCharTable");
    load(set.fixedCharTable, "FixedCharTable");
    load(set.stageExpTable, "StageExpTable");
    load(set.damageRateTable, "DamageRateTable");
    load(set.actorInfoTable, "ActorInfoTable");
    load(set.actorLevelPackTable, "ActorLevelPackTable");
    load(set.shopGoldTable, "ShopGoldTable");
    load(set.shopDiamondTable, "ShopDiamondTable");
    load(set.shopBoxTable, "ShopBoxTable");
    load(set.shopLevelPackageTable, "ShopLevelPackageTable");
    load(set.shopDailyDiamondTable, "ShopDailyDiamondTable");
    load(set.shopReturnScrollTable, "ShopReturnScrollTable");
    load(set.researchTable, "ResearchTable");
    load(set.extraStatTable, "ExtraStatTable");
    load(set.wingLookTable, "WingLookTable");
    load(set.wingPowerTable, "WingPowerTable");
    load(set.nodeWarTable, "NodeWarTable");
    load(set.nodeWarSpawnTable, "NodeWarSpawnTable");
    load(set.nodeWarTrapTable, "NodeWarTrapTable");
    load(set.chapterTrapTable, "ChapterTrapTable");
    load(set.subQuestTable, "SubQuestTable");

    static std::vector<TableSet> s_loaded;  // keeps the rows
    return s_loaded.emplace_back(set);
}

const std::string* TableSet::FindActorLevelPackByLevel(std::string_view actorId, int level) const {
    const ActorLevelPackTableData* row = actorLevelPackTable.Find(actorId, level);
    return row ? &row->levelPack : nullptr;
}

const RemainTableData* TableSet::FindRemainTableData(int remainCount) const {
    for (const RemainTableData& row : remainTable.dataArray)
        if (row.remainMin <= remainCount) return &row;
    return nullptr;
}

float TableSet::FindNotStreakAdjustWeight(int count) const {
    return LastReached(notStreakTable, count, &NotStreakTableData::adjustWeight);
}

float TableSet::FindNotCharAdjustProb(int count) const {
    return LastReached(notCharTable, count, &NotCharTableData::adjustProb);
}

float TableSet::FindNotLegendCharAdjustWeight(int count) const {
    return LastReached(notLegendCharTable, count, &NotLegendCharTableData::adjustWeight);
}

const DamageRateTableData* TableSet::FindDamageTableData(std::string_view type, int addCount,
                                                         std::string_view actorId) const {
    const DamageRateTableData* common = nullptr;
    for (const DamageRateTableData& row : damageRateTable.dataArray) {
        if (row.number != addCount || row.id != type) continue;
        if (row.overrideActorId == actorId) return &row;
        if (!common) common = &row;
    }
    return common;
}

float TableSet::GetGlobalConstantFloat(std::string_view id) const {
    const GlobalConstantFloatTableData* row = globalConstantFloatTable.Find(id);
    return row ? row->value : 0;
}

int TableSet::GetGlobalConstantInt(std::string_view id) const {
    const GlobalConstantIntTableData* row = globalConstantIntTable.Find(id);
    return row ? row->value : 0;
}

const std::string& TableSet::GetGlobalConstantString(std::string_view id) const {
    static const std::string s_none;
    const GlobalConstantStringTableData* row = globalConstantStringTable.Find(id);
    return row ? row->value : s_none;
}

void TableSet::OverrideGlobalConstantInt(std::string_view id, int value) {
    if (GlobalConstantIntTableData* row = globalConstantIntTable.Edit(id)) row->value = value;
}
