/*
 * Builds a character's skills from the tables and keeps count of the level packs taken during a
 * run, turning both into affectors on the same object. InitializeSkill has to come first, because
 * it fetches the affector processor through which skills and packs take effect. Passive skills and
 * packs hold on to the affectors they started, so that a higher level replaces the earlier ones
 * instead of adding to them. Values come from a base row, and a row for the level overrides those
 * fields that the base row marks.
 */
#include "game/battle/skill_processor.h"

#include <algorithm>
#include <numeric>

#include "engine/animation/animator_hash.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/team.h"

void SkillProcessor::OnCreated() {
    actor = Get<Actor>();
}

// Fills in only who acts, not how strong he is. The cast gives null for anybody but a monster, who
// then gets an empty monsterId and is no boss.
void SkillProcessor::CopyEtcStatus(StatusStructForHitObject& status, const Actor& actor) {
    const auto* monster = dynamic_cast<const MonsterActor*>(&actor);
    status.actorInstanceId = actor.instanceId();
    status.teamId = actor.team->teamId();
    status.hitSignalIndexInAction = 0;
    status.skillLevel = 0;
    status.monsterActor = actor.IsMonsterActor();
    status.monsterId = monster ? monster->actorId : "";
    status.bossMonsterActor = monster && monster->bossMonster;
}

// ---- Skills

void SkillProcessor::InitializeSkill() {
    cooltimeProcessor = object().GetOrAdd<CooltimeProcessor>();
    affectorProcessor = object().GetOrAdd<AffectorProcessor>();
    // Pointers handed out by GetSkillInfo point into this list and dangle once it is rebuilt.
    _listSkillInfo.clear();
    const TableDataManager& tables = TableDataManager::instance();
    for (const SkillTableData& row : tables.skillTable.dataArray) {
        if (row.actorId != actor->actorId) continue;
        SkillInfo info;
        info.skillId = row.id;
        info.skillType = eSkillType(row.skillType);
        info.iconName = row.icon;
        info.cooltime = row.cooltime;
        info.tableAffectorValueIdList = row.tableAffectorValueId;
        info.nameId = row.nameId;
        info.descriptionId = row.descriptionId;
        // A fresh SkillInfo has level 1, so this is the row for level 1. Without one the base
        // values above stay, whatever the overriding flags say.
        if (const SkillLevelTableData* level = tables.FindSkillLevelTableData(row.id, info.skillLevel)) {
            if (row.useCooltimeOverriding) info.cooltime = level->cooltime;
            if (row.useMecanimNameOverriding) info.actionNameHash = AnimatorHash(level->mecanimName);
            if (row.useTableAffectorValueIdOverriding) info.tableAffectorValueIdList = level->tableAffectorValueId;
            if (row.useNameIdOverriding) info.nameId = level->nameId;
            if (row.useDescriptionIdOverriding) info.descriptionId = level->descriptionId;
        }
        // This needs the final list of affector ids, so it follows the overrides. It also comes
        // before the move, which takes the held affectors along into the list.
        if (info.skillType == eSkillType::Passive) InitializePassiveSkill(info);
        _listSkillInfo.push_back(std::move(info));
    }
}

void SkillProcessor::InitializePassiveSkill(SkillInfo& info) {
    // With an empty list nothing is replaced, and whatever listPassiveAffector already holds stays
    // there.
    if (!info.tableAffectorValueIdList.empty())
        ReplaceHeldAffectors(info.listPassiveAffector, *affectorProcessor, info.tableAffectorValueIdList,
                             AffectorProcessor::MakeHitParameter(*actor, info.skillLevel),
                             "passive skill! / SkillId = " + info.skillId);
}

SkillInfo* SkillProcessor::GetSkillInfo(const std::string& skillId) {
    for (SkillInfo& info : _listSkillInfo)
        if (info.skillId == skillId) return &info;
    return nullptr;
}

// Starts the effects without holding on to them, unlike a passive skill, so a second call applies
// them again and replaces nothing here.
void SkillProcessor::ApplyNonAniSkill(const SkillInfo& info) {
    if (!actor || info.tableAffectorValueIdList.empty()) return;
    const HitParameter hitParameter = AffectorProcessor::MakeHitParameter(*actor, info.skillLevel);
    for (const std::string& id : info.tableAffectorValueIdList) affectorProcessor->ApplyAffectorValue(id, hitParameter);
}

void SkillProcessor::LevelUpPassiveSkill(SkillInfo& info) {
    // The level goes up first, because both the row looked up and the strength of the hit
    // parameter depend on it: from level 1 the row for level 2 is read. If there is none, the old
    // ids are applied again with the new level.
    ++info.skillLevel;
    const TableDataManager& tables = TableDataManager::instance();
    const SkillTableData* row = tables.FindSkillTableData(info.skillId);
    if (row && row->useTableAffectorValueIdOverriding)
        if (const SkillLevelTableData* level = tables.FindSkillLevelTableData(info.skillId, info.skillLevel))
            info.tableAffectorValueIdList = level->tableAffectorValueId;
    InitializePassiveSkill(info);
}

// ---- Level packs

void SkillProcessor::AddLevelPack(const std::string& levelPackId, bool checkExclusive, int level) {
    if (!actor) return;
    auto& granted = _listLevelWhichExclusiveLevelPackOn;
    // Only grants with checkExclusive are recorded and refused. Once level 3 has given its pack,
    // another such call for level 3 ends here, while a call without the flag passes and does not
    // use the level at all.
    if (checkExclusive && std::find(granted.begin(), granted.end(), level) != granted.end()) return;
    const TableDataManager& tables = TableDataManager::instance();
    const LevelPackTableData* row = tables.FindLevelPackTableData(levelPackId);
    if (!row) return;
    // Recorded only after the row was found, so an unknown pack neither uses up the level nor
    // leaves an empty entry in the map.
    if (checkExclusive) granted.push_back(level);

    LevelPackInfo& info = _dicLevelPack[levelPackId];
    // A new entry starts at 0, so the fixed fields are copied and the effects preloaded with the
    // first pack only. Later ones just raise the count.
    if (++info.stackCount == 1) {
        info.exclusive = row->exclusive;
        info.colored = row->colored;
        info.iconAddress = row->iconAddress;
        info.kind = row->kind;
        info.nameId = row->nameId;
        info.descriptionId = row->descriptionId;
        if (!row->useAffectorValueIdOverriding) info.affectorValueIdList = row->affectorValueId;
        LevelPackDataManager::PreloadEffects(*row);
    }
    // The stack count serves as the level of the pack: the third one taken reads row 3. When that
    // row is missing, the ids and description numbers of the stack before remain, and an error is
    // logged only if there are no ids at all.
    if (const LevelPackLevelTableData* levelRow = tables.FindLevelPackLevelTableData(levelPackId, info.stackCount)) {
        if (row->useAffectorValueIdOverriding) info.affectorValueIdList = levelRow->affectorValueId;
        info.descriptionParameterList = LevelPackNumbers(levelPackId, info.stackCount);
    } else if (info.affectorValueIdList.empty()) {
        Log::Error("The level pack {} does nothing: it has no row for level {}.", levelPackId, info.stackCount);
    }
    CreateLevelPackAffector(levelPackId, info);
}

void SkillProcessor::CreateLevelPackAffector(const std::string& levelPackId, LevelPackInfo& info) {
    if (!info.affectorValueIdList.empty())
        ReplaceHeldAffectors(info.listAffector, *affectorProcessor, info.affectorValueIdList,
                             AffectorProcessor::MakeHitParameter(*actor, info.stackCount),
                             "levelPack! / LevelPackId = " + levelPackId);
}

int SkillProcessor::GetLevelPackStackCount(const std::string& levelPackId) const {
    const auto found = _dicLevelPack.find(levelPackId);
    return found == _dicLevelPack.end() ? 0 : found->second.stackCount;
}

int SkillProcessor::CountLevelPacks() const {
    return std::accumulate(_dicLevelPack.begin(), _dicLevelPack.end(), 0,
                           [](int sum, const auto& pack) { return sum + pack.second.stackCount; });
}

void SkillProcessor::CheckAllExclusiveLevelPack() {
    if (!actor) return;
    // Starts at 2, so level 1 gives nothing here. It may be called after every level gained: at
    // player level 4 it goes through 2, 3 and 4 again, and AddLevelPack refuses those already
    // granted.
    for (int level = 2; level <= StageManager::instance().playerLevel(); ++level)
        if (const std::string* levelPackId =
                TableDataManager::instance().FindActorLevelPackByLevel(actor->actorId, level))
            AddLevelPack(*levelPackId, true, level);
}
