/*
 * Picks out the found tools whose name is neither on record nor in the Loft, and puts each name on
 * record at once.
 */
#include "game/equip/new_tools.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "game/account/own_records.h"
#include "game/account/time_space_data.h"

namespace {

constexpr const char* kMet = "_met_tool_";

// Goes by name, so another grade counts too. The found tools must not be in these lists yet, or
// they would match themselves.
bool IsAtHome(const EquipTableData& row) {
    return std::ranges::any_of(
        TimeSpaceData::instance().GetEquipListByType(row.equipType),
        [&](const EquipDataPtr& tool) { return tool->cachedEquipTableData()->nameId == row.nameId; });
}

}  // namespace

std::vector<const EquipTableData*> NewTools::Meet(const std::vector<EquipDataPtr>& found) {
    std::vector<const EquipTableData*> met;
    for (const EquipDataPtr& tool : found) {
        const EquipTableData& row = *tool->cachedEquipTableData();
        if (OwnRecords::Get(kMet + row.nameId) > 0) continue;
        // Noted before the Loft is searched: a second tool of that name is skipped, and a name
        // already at home is not searched for again.
        OwnRecords::Set(kMet + row.nameId, 1);
        if (!IsAtHome(row)) met.push_back(&row);
    }
    return met;
}
