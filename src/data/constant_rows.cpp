/*
 * Binds the id and value columns of the three constant tables; the type of `value` picks how
 * Columns parses it.
 */
#include "data/constant_rows.h"

#include "data/columns.h"

void GlobalConstantIntTableData::Describe(Columns& columns) {
    columns("id", id)("value", value);
}

void GlobalConstantFloatTableData::Describe(Columns& columns) {
    columns("id", id)("value", value);
}

void GlobalConstantStringTableData::Describe(Columns& columns) {
    columns("id", id)("value", value);
}
