/*
 * Ties column names to the fields of the drop and odds rows. Each Describe passes its fields to
 * the given Columns by reference or value as that class takes them, in chained calls, so a new
 * field must be named here to be met.
 */
#include "data/drop_rows.h"

#include "data/columns.h"

void DropTableData::Describe(Columns& columns) {
    // The five lists go over as separate columns, although their i-th elements together make one
    // entry.
    columns("dropId", dropId)("dropEnum", dropEnum)("subValue", subValue)("probability", probability);
    columns("minValue", minValue)("maxValue", maxValue);
}

void RemainTableData::Describe(Columns& columns) {
    columns("remainMin", remainMin)("adjustWeight", adjustWeight);
}

void NotStreakTableData::Describe(Columns& columns) {
    columns("accumulateMin", accumulateMin)("adjustWeight", adjustWeight);
}

void NotCharTableData::Describe(Columns& columns) {
    columns("accumulateMin", accumulateMin)("adjustProb", adjustProb);
}

void NotLegendCharTableData::Describe(Columns& columns) {
    columns("accumulateMin", accumulateMin)("adjustWeight", adjustWeight);
}

void FixedCharTableData::Describe(Columns& columns) {
    columns("group", group)("actorId", actorId);
}
