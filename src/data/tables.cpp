/*
 * Fills a TableSet from CSV files named after the row types and answers lookups in it. Lookups by
 * exact key go through the hash index of Table; those that need a threshold, a smallest value or a
 * fallback walk dataArray, so there the order of the file matters. The pointers handed out lead
 * into rows that all copies of a set share. A set that LoadTables did not fill has empty tables,
 * and its lookups find nothing.
 */
#include "data/tables.h"

#include <algorithm>

#include "data/names.h"
#include "data/read_rows.h"

namespace {

/// Pity tables rise from row to row, so the last one that is reached counts.
template <class Row>
float LastReached(const Table<Row>& table, int count, float Row::*value) {
    // The index is tested before it is lowered, so the unsigned value is never used after passing
    // 0. With thresholds 1, 20 and 20, a count of 19 skips two rows and takes the first, while 20
    // takes the last one.
    for (std::size_t i = table.dataArray.size(); i-- > 0;)
        if (table.dataArray[i].accumulateMin <= count) return table.dataArray[i].*value;
    return 0;
}

/// "ActorTable.csv" holds the rows of ActorTableData.
std::string FileOf(std::string_view rowClass) {
    // Without "Data" in the name rfind gives npos, and substr then keeps the whole name.
    return std::string(rowClass.substr(0, rowClass.rfind("Data"))) + ".csv";
}

}  // namespace

// The name handed to the lambda already ends in ".csv". Holding `folder` by reference is enough,
// since the function is called only while the tables are being read.
TableSet LoadTables(const std::string& folder, std::vector<std::string>& problems) {
    return LoadTables([&](const std::string& name) { return folder + '/' + name; }, problems);
}

TableSet LoadTables(const std::function<std::string(const std::string&)>& fileOf, std::vector<std::string>& problems) {
    TableSet set;
    // The row type decides the file name, so a call lists just the tables. The fold over the comma
    // reads them from left to right, which is also the order in which their problems are added.
    const auto load = [&]<class... Rows>(Table<Rows>&... tables) {
        ((tables = ReadRows<Rows>(fileOf(FileOf(ClassName<Rows>())), problems)), ...);
    };
    // A table that is not listed here stays empty, and no problem is reported for it. A new member
    // of TableSet therefore has to be added to this call as well.
    load(set.actionTable, set.controlTable, set.affectorValueTable, set.affectorValueLevelTable, set.actorStateTable,
         set.stageTable, set.mapTable, set.chapterTable, set.mapSetTable, set.stagePenaltyTable, set.monsterTable,
         set.actorTable, set.powerLevelTable, set.skillTable, set.skillLevelTable, set.conditionValueTable,
         set.levelPackTable, set.levelPackLevelTable, set.globalConstantFloatTable, set.globalConstantIntTable,
         set.globalConstantStringTable, set.dropTable, set.equipTable, set.innerGradeTable, set.optionTable,
         set.enhanceTable, set.transferTable, set.remainTable, set.notStreakTable, set.notCharTable,
         set.notLegendCharTable, set.fixedCharTable, set.stageExpTable, set.damageRateTable, set.actorInfoTable,
         set.actorLevelPackTable, set.shopGoldTable, set.shopDiamondTable, set.shopBoxTable, set.shopLevelPackageTable,
         set.shopDailyDiamondTable, set.shopReturnScrollTable, set.researchTable, set.extraStatTable, set.wingLookTable,
         set.wingPowerTable, set.nodeWarTable, set.nodeWarSpawnTable, set.nodeWarTrapTable, set.chapterTrapTable,
         set.subQuestTable);

    // A copied set shares its rows through shared_ptr, so the copy kept here holds them until the
    // process ends. The caller gets a copy of its own, which later growth of the vector does not
    // touch.
    static std::vector<TableSet> s_loaded;  // keeps the rows
    return s_loaded.emplace_back(set);
}

const ActorTableData* TableSet::FindActorTableData(std::string_view actorId) const {
    return actorTable.Find(actorId);
}

const ActorTableData* TableSet::FindActorJoiningAt(int chapter) const {
    // Stage 0 marks those who come with the chapter itself; the ones with a positive stage are
    // left to FindActorAtLamps.
    const auto row = std::ranges::find_if(actorTable.dataArray, [=](const ActorTableData& actor) {
        return actor.joinsAtChapter == chapter && actor.joinsAtStage == 0;
    });
    // Rows with chapter 0 may well match the search above, but they are refused here, so chapter 0
    // or less gives null.
    return chapter > 0 && row != actorTable.dataArray.end() ? &*row : nullptr;
}

const ActorTableData* TableSet::FindActorAtLamps(int chapter, int lampsLit,
                                                 const std::function<bool(const std::string&)>& isAboard) const {
    const ActorTableData* first = nullptr;
    // Keeps the smallest stage that the lamps reach; of equal stages the earlier row stays. With
    // actors at stages 3 and 5 and 6 lamps lit, the one at 3 is given, or the one at 5 if the
    // first is aboard. isAboard comes last in the condition, so it is asked only about a row that
    // would otherwise be taken.
    for (const ActorTableData& actor : actorTable.dataArray)
        if (actor.joinsAtChapter == chapter && actor.joinsAtStage > 0 && actor.joinsAtStage <= lampsLit &&
            (!first || actor.joinsAtStage < first->joinsAtStage) && !isAboard(actor.actorId))
            first = &actor;
    return first;
}

const PowerLevelTableData* TableSet::FindPractisedLevel(int level, int ahead) const {
    // The check for an empty table must come before back() is used below.
    if (level <= 0 || powerLevelTable.dataArray.empty()) return nullptr;
    constexpr int kFirstEvenings = 54;  // until then only gold decides, whoever he walks with
    // Level 10 with 2 ahead gives 12, which is raised to 54; level 60 gives 62. The cap is applied
    // after that and wins: if the last row has level 30, the result is 30. This relies on the last
    // row having the highest level. A level without a row of its own gives null.
    return FindPowerLevelTableData(
        std::min(std::max(level + ahead, kFirstEvenings), powerLevelTable.dataArray.back().powerLevel));
}

const ControlTableData* TableSet::FindControlTableData(std::string_view controlId) const {
    return controlTable.Find(controlId);
}

const AffectorValueTableData* TableSet::FindAffectorValueTableData(std::string_view affectorValueId) const {
    return affectorValueTable.Find(affectorValueId);
}

const ActorStateTableData* TableSet::FindActorStateTableData(std::string_view actorStateId) const {
    return actorStateTable.Find(actorStateId);
}

const MapTableData* TableSet::FindMapTableData(std::string_view mapId) const {
    return mapTable.Find(mapId);
}

const ChapterTableData* TableSet::FindChapterTableData(int chapter) const {
    return chapterTable.Find(chapter);
}

const MapSetTableData* TableSet::FindMapSetTableData(std::string_view mapSetId) const {
    return mapSetTable.Find(mapSetId);
}

const StagePenaltyTableData* TableSet::FindStagePenaltyTableData(std::string_view stagePenaltyId) const {
    return stagePenaltyTable.Find(stagePenaltyId);
}

const MonsterTableData* TableSet::FindMonsterTableData(std::string_view monsterId) const {
    return monsterTable.Find(monsterId);
}

const PowerLevelTableData* TableSet::FindPowerLevelTableData(int powerLevel) const {
    return powerLevelTable.Find(powerLevel);
}

const SkillTableData* TableSet::FindSkillTableData(std::string_view skillId) const {
    return skillTable.Find(skillId);
}

const ConditionValueTableData* TableSet::FindConditionValueTableData(std::string_view id) const {
    return conditionValueTable.Find(id);
}

const LevelPackTableData* TableSet::FindLevelPackTableData(std::string_view levelPackId) const {
    return levelPackTable.Find(levelPackId);
}

const DropTableData* TableSet::FindDropTableData(std::string_view dropId) const {
    return dropTable.Find(dropId);
}

const EquipTableData* TableSet::FindEquipTableData(std::string_view equipId) const {
    return equipTable.Find(equipId);
}

const InnerGradeTableData* TableSet::FindInnerGradeTableData(int innerGrade) const {
    return innerGradeTable.Find(innerGrade);
}

const ActorInfoTableData* TableSet::FindActorInfoTableData(std::string_view actorId) const {
    return actorInfoTable.Find(actorId);
}

const ShopBoxTableData* TableSet::FindShopBoxTableData(std::string_view boxId) const {
    return shopBoxTable.Find(boxId);
}

const ShopLevelPackageTableData* TableSet::FindShopLevelPackageTableData(int level) const {
    return shopLevelPackageTable.Find(level);
}

const ResearchTableData* TableSet::FindResearchTableData(int level) const {
    return researchTable.Find(level);
}

const WingLookTableData* TableSet::FindWingLookTableData(int lookId) const {
    return wingLookTable.Find(lookId);
}

const NodeWarTableData* TableSet::FindNodeWarTableData(int level) const {
    return nodeWarTable.Find(level);
}

const NodeWarSpawnTableData* TableSet::FindNodeWarSpawnTableData(std::string_view monsterId) const {
    return nodeWarSpawnTable.Find(monsterId);
}

const SubQuestTableData* TableSet::FindSubQuestTableData(std::string_view type) const {
    return subQuestTable.Find(type);
}

const ActionTableData* TableSet::FindActionTableData(std::string_view actorId, std::string_view actionName) const {
    return actionTable.Find(actorId, actionName);
}

// Both parts of the key have to match exactly. A level beyond the last row gives null and not the
// highest row there is.
const AffectorValueLevelTableData* TableSet::FindAffectorValueLevelTableData(std::string_view affectorValueId,
                                                                             int level) const {
    return affectorValueLevelTable.Find(affectorValueId, level);
}

// Keys are compared part by part, so chapter, stage and chaos must be passed in the same order in
// which the row builds its key.
const StageTableData* TableSet::FindStageTableData(int chapter, int stage, bool chaos) const {
    return stageTable.Find(chapter, stage, chaos);
}

const SkillLevelTableData* TableSet::FindSkillLevelTableData(std::string_view skillId, int level) const {
    return skillLevelTable.Find(skillId, level);
}

const LevelPackLevelTableData* TableSet::FindLevelPackLevelTableData(std::string_view levelPackId, int level) const {
    return levelPackLevelTable.Find(levelPackId, level);
}

const EnhanceTableData* TableSet::FindEnhanceTableData(int innerGrade, int enhance) const {
    return enhanceTable.Find(innerGrade, enhance);
}

const OptionTableData* TableSet::FindOptionTableData(std::string_view optionString, int innerGrade) const {
    return optionTable.Find(optionString, innerGrade);
}

const TransferTableData* TableSet::FindTransferTableData(int innerGrade, int enhance) const {
    return transferTable.Find(innerGrade, enhance);
}

const ExtraStatTableData* TableSet::FindExtraStatsTableData(int statsType, int point) const {
    return extraStatTable.Find(statsType, point);
}

const WingPowerTableData* TableSet::FindWingPowerTableData(int wingType, int grade) const {
    return wingPowerTable.Find(wingType, grade);
}

// The flag becomes the second number of the key: 1 for the last stage, 0 for the others.
const ChapterTrapTableData* TableSet::FindChapterTrapTableData(int chapter, bool lastStage) const {
    return chapterTrapTable.Find(chapter, lastStage ? 1 : 0);
}

// Gives the address of the text inside the shared row, not a copy. Only a row for exactly this
// level counts, so levels in between give null.
const std::string* TableSet::FindActorLevelPackByLevel(std::string_view actorId, int level) const {
    const ActorLevelPackTableData* row = actorLevelPackTable.Find(actorId, level);
    return row ? &row->levelPack : nullptr;
}

// Unlike LastReached this goes from the front, so higher thresholds must stand earlier in the file
// to have an effect. With rows at 10, 20 and 0, a count of 25 takes the row at 10.
const RemainTableData* TableSet::FindRemainTableData(int remainCount) const {
    for (const RemainTableData& row : remainTable.dataArray)
        if (row.remainMin <= remainCount) return &row;
    return nullptr;
}

// The member pointer names the column to return, so the three pity lookups can share one search
// although their row types differ.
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
    // A row of the actor ends the search at once, even when it stands behind a common one. That is
    // why the fallback is only remembered and returned after the whole table was walked.
    for (const DamageRateTableData& row : damageRateTable.dataArray) {
        if (row.number != addCount || row.id != type) continue;
        if (row.overrideActorId == actorId) return &row;
        if (!common) common = &row;
    }
    return common;
}

// A result of 0 can mean a stored 0 as well as a missing constant; callers that must tell them
// apart need the table itself.
float TableSet::GetGlobalConstantFloat(std::string_view id) const {
    const GlobalConstantFloatTableData* row = globalConstantFloatTable.Find(id);
    return row ? row->value : 0;
}

int TableSet::GetGlobalConstantInt(std::string_view id) const {
    const GlobalConstantIntTableData* row = globalConstantIntTable.Find(id);
    return row ? row->value : 0;
}

const std::string& TableSet::GetGlobalConstantString(std::string_view id) const {
    // The function returns a reference, so the empty text has to outlive the call.
    static const std::string s_none;
    const GlobalConstantStringTableData* row = globalConstantStringTable.Find(id);
    return row ? row->value : s_none;
}

void TableSet::OverrideGlobalConstantInt(std::string_view id, int value) {
    // Edit writes to the row that all copies share, including the one LoadTables keeps. Of several
    // rows with the same id the first is changed, which is also the one that GetGlobalConstantInt
    // reads.
    if (GlobalConstantIntTableData* row = globalConstantIntTable.Edit(id)) row->value = value;
}
