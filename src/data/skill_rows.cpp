/*
 * Ties the columns of skills and perks to their rows, one Describe for each kind of row. Both come
 * as a pair of tables: a general row found by its id, and level rows found by that id together
 * with a level.
 */
#include "data/skill_rows.h"

#include "data/columns.h"

void SkillTableData::Describe(Columns& columns) {
    columns("id", id)("actorId", actorId)("skillType", skillType)("icon", icon)("cooltime", cooltime);
    columns("tableAffectorValueId", tableAffectorValueId)("nameId", nameId)("descriptionId", descriptionId);
    columns("useCooltimeOverriding", useCooltimeOverriding)("useMecanimNameOverriding", useMecanimNameOverriding);
    columns("useTableAffectorValueIdOverriding", useTableAffectorValueIdOverriding);
    columns("useNameIdOverriding", useNameIdOverriding)("useDescriptionIdOverriding", useDescriptionIdOverriding);
}

// Cooltime, effects, name and description have the same column names as in the skill's own row.
// The animation name has a column only here, though its overriding flag stands with the skill.
void SkillLevelTableData::Describe(Columns& columns) {
    columns("skillId", skillId)("level", level)("cooltime", cooltime)("mecanimName", mecanimName);
    columns("tableAffectorValueId", tableAffectorValueId)("nameId", nameId)("descriptionId", descriptionId);
    columns("parameter", parameter);
}

void LevelPackTableData::Describe(Columns& columns) {
    columns("levelPackId", levelPackId)("iconAddress", iconAddress)("kind", kind)("exclusive", exclusive)("noHit",
                                                                                                          noHit);
    columns("colored", colored)("dropWeight", dropWeight)("affectorValueId", affectorValueId)("nameId", nameId);
    columns("descriptionId", descriptionId)("max", max)("useAffectorValueIdOverriding", useAffectorValueIdOverriding);
    columns("effectAddress", effectAddress)("openChapter", openChapter)("uselessFor", uselessFor);
    columns("goesWith", goesWith)("strength", strength)("leftBy", leftBy);
}

// The key needs both id and level: a perk taken twice is looked up with level 2, and that one row
// is enough.
void LevelPackLevelTableData::Describe(Columns& columns) {
    columns("levelPackId", levelPackId)("level", level)("affectorValueId", affectorValueId)("parameter", parameter);
}
