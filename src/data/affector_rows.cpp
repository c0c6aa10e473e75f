/*
 * Lists the columns of the effect tables, from the effects and their levels to actor states,
 * conditions and damage rates, by handing each field to Columns under its name.
 */
#include "data/affector_rows.h"

#include "data/columns.h"

void AffectorValueTableData::Describe(Columns& columns) {
    columns("id", id)("affectorId", affectorId)("skillLevel2AffectorLevel", skillLevel2AffectorLevel);
}

void AffectorValueLevelTableData::Describe(Columns& columns) {
    columns("idForVlookup", idForVlookup)("affectorValueId", affectorValueId)("level", level);
    columns("conditionValueId", conditionValueId)("fValue1", fValue1)("fValue2", fValue2)("fValue3", fValue3);
    // sValue4 is optional, unlike its neighbours, so that an empty cell stays distinct from no
    // value.
    columns("fValue4", fValue4)("iValue1", iValue1)("iValue2", iValue2)("iValue3", iValue3)("sValue1", sValue1);
    columns("sValue2", sValue2)("sValue3", sValue3)("sValue4", sValue4);
}

void ActorStateTableData::Describe(Columns& columns) {
    columns("actorStateId", actorStateId)("continuousAffectorValueId", continuousAffectorValueId);
}

void ConditionValueTableData::Describe(Columns& columns) {
    columns("id", id)("conditionId", conditionId)("compareType", compareType)("value", value);
}

// These rows have no Key: a common row and one for a character may share id and number.
void DamageRateTableData::Describe(Columns& columns) {
    columns("id", id)("number", number)("rate", rate)("overrideActorId", overrideActorId);
}
