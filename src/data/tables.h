#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/actor_rows.h"
#include "data/affector_rows.h"
#include "data/constant_rows.h"
#include "data/drop_rows.h"
#include "data/equip_rows.h"
#include "data/growth_rows.h"
#include "data/nodewar_rows.h"
#include "data/shop_rows.h"
#include "data/skill_rows.h"
#include "data/stage_rows.h"
#include "data/table.h"

/// All design data of the game. Game and back end each load their own. Copies share the rows.
///
/// A lookup gives the first row of the file that fits, or null.
struct TableSet {
    Table<ActionTableData> actionTable;
    Table<ControlTableData> controlTable;
    Table<AffectorValueTableData> affectorValueTable;
    Table<AffectorValueLevelTableData> affectorValueLevelTable;
    Table<ActorStateTableData> actorStateTable;
    Table<StageTableData> stageTable;
    Table<MapTableData> mapTable;
    Table<ChapterTableData> chapterTable;
    Table<MapSetTableData> mapSetTable;
    Table<StagePenaltyTableData> stagePenaltyTable;
    Table<MonsterTableData> monsterTable;
    Table<ActorTableData> actorTable;
    Table<PowerLevelTableData> powerLevelTable;
    Table<SkillTableData> skillTable;
    Table<SkillLevelTableData> skillLevelTable;
    Table<ConditionValueTableData> conditionValueTable;
    Table<LevelPackTableData> levelPackTable;
    Table<LevelPackLevelTableData> levelPackLevelTable;
    Table<GlobalConstantFloatTableData> globalConstantFloatTable;
    Table<GlobalConstantIntTableData> globalConstantIntTable;
    Table<GlobalConstantStringTableData> globalConstantStringTable;
    Table<DropTableData> dropTable;
    Table<EquipTableData> equipTable;
    Table<InnerGradeTableData> innerGradeTable;
    Table<OptionTableData> optionTable;
    Table<EnhanceTableData> enhanceTable;
    Table<TransferTableData> transferTable;
    Table<RemainTableData> remainTable;
    Table<NotStreakTableData> notStreakTable;
    Table<NotCharTableData> notCharTable;
    Table<NotLegendCharTableData> notLegendCharTable;
    Table<FixedCharTableData> fixedCharTable;
    Table<StageExpTableData> stageExpTable;
    Table<DamageRateTableData> damageRateTable;
    Table<ActorInfoTableData> actorInfoTable;
    Table<ActorLevelPackTableData> actorLevelPackTable;
    Table<ShopGoldTableData> shopGoldTable;
    Table<ShopDiamondTableData> shopDiamondTable;
    Table<ShopBoxTableData> shopBoxTable;
    Table<ShopLevelPackageTableData> shopLevelPackageTable;
    Table<ShopDailyDiamondTableData> shopDailyDiamondTable;
    Table<ShopReturnScrollTableData> shopReturnScrollTable;
    Table<ResearchTableData> researchTable;
    Table<ExtraStatTableData> extraStatTable;
    Table<WingLookTableData> wingLookTable;
    Table<WingPowerTableData> wingPowerTable;
    Table<NodeWarTableData> nodeWarTable;
    Table<NodeWarSpawnTableData> nodeWarSpawnTable;
    Table<NodeWarTrapTableData> nodeWarTrapTable;
    Table<ChapterTrapTableData> chapterTrapTable;
    Table<SubQuestTableData> subQuestTable;

    const ActorTableData* FindActorTableData(std::string_view actorId) const;
    /// Who comes when that chapter opens.
    const ActorTableData* FindActorJoiningAt(int chapter) const;
    /// Who waits at the first of the lamps that somebody lit in one walk, of those who are not aboard.
    const ActorTableData* FindActorAtLamps(int chapter, int lampsLit,
                                           const std::function<bool(const std::string& actorId)>& isAboard) const;
    /// What somebody who joins has practised for: some levels more than he has, as far as there are any, so that he can
    /// rise at once.
    const PowerLevelTableData* FindPractisedLevel(int level, int ahead = 2) const;
    const ControlTableData* FindControlTableData(std::string_view controlId) const;
    const AffectorValueTableData* FindAffectorValueTableData(std::string_view affectorValueId) const;
    const ActorStateTableData* FindActorStateTableData(std::string_view actorStateId) const;
    const MapTableData* FindMapTableData(std::string_view mapId) const;
    const ChapterTableData* FindChapterTableData(int chapter) const;
    const MapSetTableData* FindMapSetTableData(std::string_view mapSetId) const;
    const StagePenaltyTableData* FindStagePenaltyTableData(std::string_view stagePenaltyId) const;
    const MonsterTableData* FindMonsterTableData(std::string_view monsterId) const;
    const PowerLevelTableData* FindPowerLevelTableData(int powerLevel) const;
    const SkillTableData* FindSkillTableData(std::string_view skillId) const;
    const ConditionValueTableData* FindConditionValueTableData(std::string_view id) const;
    const LevelPackTableData* FindLevelPackTableData(std::string_view levelPackId) const;
    const DropTableData* FindDropTableData(std::string_view dropId) const;
    const EquipTableData* FindEquipTableData(std::string_view equipId) const;
    const InnerGradeTableData* FindInnerGradeTableData(int innerGrade) const;
    const ActorInfoTableData* FindActorInfoTableData(std::string_view actorId) const;
    const ShopBoxTableData* FindShopBoxTableData(std::string_view boxId) const;
    const ShopLevelPackageTableData* FindShopLevelPackageTableData(int level) const;
    const ResearchTableData* FindResearchTableData(int level) const;
    const WingLookTableData* FindWingLookTableData(int lookId) const;
    const NodeWarTableData* FindNodeWarTableData(int level) const;
    const NodeWarSpawnTableData* FindNodeWarSpawnTableData(std::string_view monsterId) const;
    const SubQuestTableData* FindSubQuestTableData(std::string_view type) const;
    const ActionTableData* FindActionTableData(std::string_view actorId, std::string_view actionName) const;
    const AffectorValueLevelTableData* FindAffectorValueLevelTableData(std::string_view affectorValueId,
                                                                       int level) const;
    const StageTableData* FindStageTableData(int chapter, int stage, bool chaos) const;
    const SkillLevelTableData* FindSkillLevelTableData(std::string_view skillId, int level) const;
    const LevelPackLevelTableData* FindLevelPackLevelTableData(std::string_view levelPackId, int level) const;
    const EnhanceTableData* FindEnhanceTableData(int innerGrade, int enhance) const;
    const OptionTableData* FindOptionTableData(std::string_view optionString, int innerGrade) const;
    const TransferTableData* FindTransferTableData(int innerGrade, int enhance) const;
    const ExtraStatTableData* FindExtraStatsTableData(int statsType, int point) const;
    const WingPowerTableData* FindWingPowerTableData(int wingType, int grade) const;
    const ChapterTrapTableData* FindChapterTrapTableData(int chapter, bool lastStage) const;
    /// The perk of its own that a character gets at that level of a run; null when there is none.
    const std::string* FindActorLevelPackByLevel(std::string_view actorId, int level) const;

    /// The first row whose least count is reached.
    const RemainTableData* FindRemainTableData(int remainCount) const;
    /// From the last row back, the first one whose least count is reached; 0 when there is none.
    float FindNotStreakAdjustWeight(int count) const;
    float FindNotCharAdjustProb(int count) const;
    float FindNotLegendCharAdjustWeight(int count) const;
    /// A row of that actor goes before the common ones.
    const DamageRateTableData* FindDamageTableData(std::string_view type, int addCount, std::string_view actorId) const;

    /// 0 or the empty text when there is no such constant.
    float GetGlobalConstantFloat(std::string_view id) const;
    int GetGlobalConstantInt(std::string_view id) const;
    const std::string& GetGlobalConstantString(std::string_view id) const;
    /// Does nothing when there is no such constant.
    void OverrideGlobalConstantInt(std::string_view id, int value);
};

/// Reads `folder`/ActorTable.csv and so on. What is wrong is added to `problems`, one line each with file, line and
/// column; the rest is there. The rows stay valid to the end of the process, also when the set is gone: items and
/// characters keep theirs across scenes.
TableSet LoadTables(const std::string& folder, std::vector<std::string>& problems);
/// The same where each file may lie somewhere else.
TableSet LoadTables(const std::function<std::string(const std::string& file)>& fileOf,
                    std::vector<std::string>& problems);
