#include "game/equip/tool_choice.h"

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/drops/worn_tools.h"

std::vector<EquipDataPtr> ToolChoice::Find() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* carried = WornTools::FindCarried();
    if (!carried || tools.FindBetterEquip(carried->equipType)) return {};
    EquipDataPtr known, won;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        const EquipDataPtr better = tools.FindBetterEquip(slot);
        const EquipDataPtr tool = better ? better : tools.GetEquippedDataByType(slot);
        if (!tool || tool->cachedEquipTableData()->joinsInWith.empty()) continue;
        EquipDataPtr& best = better ? won : known;
        const bool isCarried = best && best->cachedEquipTableData() == carried;
        if (!best || tool->cachedEquipTableData() == carried ||
            (!isCarried && tool->mainStatusValue > best->mainStatusValue))
            best = tool;
    }
    return known && won ? std::vector{known, won} : std::vector<EquipDataPtr>();
}

void ToolChoice::TakeBest() {
    const EquipTableData* carried = WornTools::FindCarried();
    if (carried && !carried->joinsInWith.empty()) WornTools::Carry(carried->equipType);
    TimeSpaceData::instance().AutoEquip();
}

void ToolChoice::Take(const EquipData& tool) {
    WornTools::Carry(tool.cachedEquipTableData()->equipType);
    TimeSpaceData::instance().AutoEquip();
}
