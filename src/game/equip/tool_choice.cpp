#include "game/equip/tool_choice.h"

#include <map>

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/worn_tools.h"
#include "game/equip/leader_score.h"

namespace {

int SlotOf(const EquipData& tool) {
    return tool.cachedEquipTableData()->equipType;
}

/// Of the same kind as the one that he carries, and stronger, but it would fight otherwise. What he has once refused
/// is no question any more.
EquipDataPtr FindRival(const EquipTableData& carried) {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipDataPtr stronger = tools.FindStrongerEquip(carried.equipType);
    return stronger && stronger->newEquip &&
                   ToolChoice::IsKept(*tools.GetEquippedDataByType(carried.equipType), *stronger)
               ? stronger
               : nullptr;
}

}  // namespace

bool ToolChoice::IsKept(const EquipData& worn, const EquipData& other) {
    const EquipTableData& row = *worn.cachedEquipTableData();
    return !row.joinsInWith.empty() && row.joinsInWith != other.cachedEquipTableData()->joinsInWith &&
           WornTools::FindCarried() == &row;
}

bool ToolChoice::HasRival() {
    const EquipTableData* carried = WornTools::FindCarried();
    return carried && FindRival(*carried);
}

std::vector<EquipDataPtr> ToolChoice::Find() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* carried = WornTools::FindCarried();
    if (!carried) return {};
    if (const EquipDataPtr rival = FindRival(*carried); rival && IsWorthATap(GainOf(*rival)))
        return {tools.GetEquippedDataByType(carried->equipType), rival};
    if (tools.FindBetterEquip(carried->equipType)) return {};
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
    return known && won && IsBestWorthATap() ? std::vector{known, won} : std::vector<EquipDataPtr>();
}

int ToolChoice::GainOf(const EquipData& tool) {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    std::map<int, EquipDataPtr> then;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr better = tools.FindBetterEquip(slot)) then[slot] = better;
    if (!tools.IsEquipped(tool)) then[SlotOf(tool)] = std::make_shared<EquipData>(tool);
    return (LeaderScoreWith(then) - LeaderScoreWith({})).HitsHarder();
}

void ToolChoice::TakeBest() {
    const EquipTableData* carried = WornTools::FindCarried();
    if (carried && !carried->joinsInWith.empty()) WornTools::Carry(carried->equipType);
    if (TimeSpaceData::instance().HasBetterEquip()) TimeSpaceData::instance().AutoEquip();
}

void ToolChoice::TakeBestOrAsk() {
    if (Find().empty()) TakeBest();
}

void ToolChoice::Take(const EquipDataPtr& tool) {
    TimeSpaceData& tools = TimeSpaceData::instance();
    for (const EquipDataPtr& asked : Find()) asked->newEquip = false;
    WornTools::Carry(SlotOf(*tool));
    if (!tools.IsEquipped(*tool) || tools.HasBetterEquip()) return tools.AutoEquip(tool);
    ToastCanvas::instance().ShowToast(GetString("GameUI_KeepsTool", GetString(tool->cachedEquipTableData()->nameId)));
}
