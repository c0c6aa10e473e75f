#include "data/skill_rows.h"

#include "data/columns.h"

void SkillTableData::Describe(Columns& columns) {
    columns("id", id)("actorId", actorId)("skillType", skillType)("icon", icon)("cooltime", cooltime)
        ("tableAffectorValueId", tableAffectorValueId)("nameId", nameId)("descriptionId", descriptionId)
        ("useCooltimeOverriding", useCooltimeOverriding)("useMecanimNameOverriding", useMecanimNameOverriding)
        ("useTableAffectorValueIdOverriding", useTableAffectorValueIdOverriding)
        ("useNameIdOverriding", useNameIdOverriding)("useDescriptionIdOverriding", useDescriptionIdOverriding);
}

void SkillLevelTableData::Describe(Columns& columns) {
    columns("skillId", skillId)("level", level)("cooltime", cooltime)("mecanimName", mecanimName)
        ("tableAffectorValueId", tableAffectorValueId)("nameId", nameId)("descriptionId", descriptionId)
        ("parameter", parameter);
}

void LevelPackTableData::Describe(Columns& columns) {
    columns("levelPackId", levelPackId)("iconAddress", iconAddress)("exclusive", exclusive)("noHit", noHit)
        ("colored", colored)("dropWeight", dropWeight)("affectorValueId", affectorValueId)("nameId", nameId)
        ("descriptionId", descriptionId)("max", max)("useAffectorValueIdOverriding", useAffectorValueIdOverriding)
        ("effectAddress", effectAddress)("openChapter", openChapter);
}

void LevelPackLevelTableData::Describe(Columns& columns) {
    columns("levelPackId", levelPackId)("level", level)("affectorValueId", affectorValueId)("parameter", parameter);
}
