/*
 * Lists, for five kinds of table row, which column name goes with which field. Each Describe
 * passes pairs of name and field to the Columns it is given, and the result of a call can be
 * called again, so the pairs chain. The names are spelled like the fields but are plain strings:
 * renaming a field leaves its column name as it was.
 */
#include "data/growth_rows.h"

#include "data/columns.h"

void PowerLevelTableData::Describe(Columns& columns) {
    columns("powerLevel", powerLevel)("hp", hp)("atk", atk)("requiredLimitBreak", requiredLimitBreak);
    // LimitBreakDiamond picks one of these three: grade 2 takes the last, 1 the middle one, any
    // other value the first.
    columns("requiredLimitBreakDiamond0", requiredLimitBreakDiamond0);
    columns("requiredLimitBreakDiamond1", requiredLimitBreakDiamond1);
    columns("requiredLimitBreakDiamond2", requiredLimitBreakDiamond2)("requiredPowerPoint", requiredPowerPoint);
    // The full price: for a taught level GoldFor takes a twentieth, rounded up, so 50 becomes 3.
    columns("requiredAccumulatedPowerPoint", requiredAccumulatedPowerPoint)("requiredGold", requiredGold);
    columns("equipEfficiency", equipEfficiency);
}

void ExtraStatTableData::Describe(Columns& columns) {
    columns("extraStatId", extraStatId)("level", level)("value1", value1)("value2", value2);
}

void ResearchTableData::Describe(Columns& columns) {
    columns("level", level)("requiredType", requiredType);
    columns("requiredAccumulatedPowerLevel", requiredAccumulatedPowerLevel);
    columns("requiredCharacterCount", requiredCharacterCount)("requiredCharacterLevel", requiredCharacterLevel);
    columns("requiredGold", requiredGold)("rewardDiamond", rewardDiamond)("displayHp", displayHp);
    columns("displayAtk", displayAtk)("accumulatedHp", accumulatedHp)("accumulatedAtk", accumulatedAtk);
}

void WingLookTableData::Describe(Columns& columns) {
    columns("wingLookId", wingLookId)("prefabAddress", prefabAddress)("weight", weight);
}

void WingPowerTableData::Describe(Columns& columns) {
    columns("wingType", wingType)("grade", grade)("value1", value1)("weight", weight)("gradeName", gradeName);
    columns("colorDex", colorDex);
}

void SubQuestTableData::Describe(Columns& columns) {
    columns("type", type)("nameId", nameId)("descriptionId", descriptionId)("needCount", needCount);
    columns("rewardGold", rewardGold);
}
