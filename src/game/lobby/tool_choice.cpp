/*
 * Finds the two tools between which the player has to choose, describes one for its card and puts
 * his answer into effect. Find goes through the slots of TimeSpaceData and sorts tools that fight
 * along into those already in use and better ones.
 */
#include "game/lobby/tool_choice.h"

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/worn_tools.h"

std::vector<EquipDataPtr> ToolChoice::Find() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* carried = WornTools::FindCarried();
    EquipDataPtr known, won;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        const EquipDataPtr better = tools.FindBetterEquip(slot);
        // A slot gives one tool: the better one if there is one, else the one in use. Tools
        // without joinsInWith do not fight along and are passed over.
        const EquipDataPtr tool = better ? better : tools.GetEquippedDataByType(slot);
        if (!tool || tool->cachedEquipTableData()->joinsInWith.empty()) continue;
        EquipDataPtr& best = better ? won : known;
        // The row that he carries beats any number. Among the others the higher value wins: 300
        // replaces 90, but neither replaces the carried one.
        const bool isCarried = best && best->cachedEquipTableData() == carried;
        if (!best || tool->cachedEquipTableData() == carried ||
            (!isCarried && tool->mainStatusValue > best->mainStatusValue))
            best = tool;
    }
    // A choice needs both sides; with one of them missing the result is empty.
    return known && won ? std::vector{known, won} : std::vector<EquipDataPtr>();
}

ChoiceCard::Choice ToolChoice::Describe(const EquipData& tool) {
    const EquipTableData& row = *tool.cachedEquipTableData();
    return {row.shotAddress, GetString(row.nameId), GetString(row.joinsInWith + "Way")};
}

void ToolChoice::Take(const EquipData& tool) {
    WornTools::Carry(tool.cachedEquipTableData()->equipType);
    TimeSpaceData::instance().AutoEquip();
}
