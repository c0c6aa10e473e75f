#include "data/growth_rows.h"

#include "data/columns.h"

void PowerLevelTableData::Describe(Columns& columns) {
    columns("powerLevel", powerLevel)("hp", hp)("atk", atk)("requiredLimitBreak", requiredLimitBreak)
        ("requiredLimitBreakDiamond0", requiredLimitBreakDiamond0)
        ("requiredLimitBreakDiamond1", requiredLimitBreakDiamond1)
        ("requiredLimitBreakDiamond2", requiredLimitBreakDiamond2)("requiredPowerPoint", requiredPowerPoint)
        ("requiredAccumulatedPowerPoint", requiredAccumulatedPowerPoint)("requiredGold", requiredGold)
        ("equipEfficiency", equipEfficiency);
}

void ExtraStatTableData::Describe(Columns& columns) {
    columns("extraStatId", extraStatId)("level", level)("value1", value1)("value2", value2);
}

void ResearchTableData::Describe(Columns& columns) {
    columns("level", level)("requiredType", requiredType)
        ("requiredAccumulatedPowerLevel", requiredAccumulatedPowerLevel)
        ("requiredCharacterCount", requiredCharacterCount)("requiredCharacterLevel", requiredCharacterLevel)
        ("requiredGold", requiredGold)("rewardDiamond", rewardDiamond)("displayHp", displayHp)
        ("displayAtk", displayAtk)("accumulatedHp", accumulatedHp)("accumulatedAtk", accumulatedAtk);
}

void WingLookTableData::Describe(Columns& columns) {
    columns("wingLookId", wingLookId)("prefabAddress", prefabAddress)("weight", weight);
}

void WingPowerTableData::Describe(Columns& columns) {
    columns("wingType", wingType)("grade", grade)("value1", value1)("weight", weight)("gradeName", gradeName)
        ("colorDex", colorDex);
}

void SubQuestTableData::Describe(Columns& columns) {
    columns("type", type)("nameId", nameId)("descriptionId", descriptionId)("needCount", needCount)
        ("rewardGold", rewardGold);
}
