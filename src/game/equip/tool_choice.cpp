/*
 * Decides which tools are put up unasked and which ones are a question to the player. Find gives
 * the pair to choose from, and TakeBestOrAsk acts only when there is none; Take and LeaveInLoft
 * settle the question. All of them share the newEquip marks, what WornTools knows and carries, and
 * the stands in TimeSpaceData. Carry comes before AutoEquip, as IsKept asks which tool is carried.
 */
#include "game/equip/tool_choice.h"

#include <algorithm>
#include <map>

#include "data/equip_rows.h"
#include "game/account/account_news.h"
#include "game/account/play_fab_api_manager.h"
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
    // The newEquip mark keeps the question open until LeaveInLoft clears it. The carried tool must
    // be on the stand of its type, as that one is dereferenced.
    return stronger && stronger->newEquip &&
                   ToolChoice::IsKept(*tools.GetEquippedDataByType(carried.equipType), *stronger)
               ? stronger
               : nullptr;
}

/// The strongest of the new ones that would fight in a way that he has never seen on his back.
EquipDataPtr FindUntried() {
    EquipDataPtr best;
    // Each stand offers its better tool, if it has one; of equal values the lower slot stays.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr better = TimeSpaceData::instance().FindBetterEquip(slot))
            if (WornTools::IsUntried(*better->cachedEquipTableData()) &&
                (!best || better->mainStatusValue > best->mainStatusValue))
                best = better;
    return best;
}

}  // namespace

std::string ToolChoice::TellWay(const EquipData& tool) {
    const std::string& joinsIn = tool.cachedEquipTableData()->joinsInWith;
    // A tool that joins in with nothing reads GameUI_PlainToolWay, any other one its own id with
    // Way behind it.
    return GetString((joinsIn.empty() ? "GameUI_PlainTool" : joinsIn) + "Way");
}

bool ToolChoice::IsKept(const EquipData& worn, const EquipData& other) {
    const EquipTableData& row = *worn.cachedEquipTableData();
    // Rows are compared by address, so this holds only for the row that is carried. A plain tool
    // is never kept, nor one that would give way to its own kind.
    return !row.joinsInWith.empty() && row.joinsInWith != other.cachedEquipTableData()->joinsInWith &&
           WornTools::FindCarried() == &row;
}

bool ToolChoice::HasRival() {
    const EquipTableData* carried = WornTools::FindCarried();
    return carried && FindRival(*carried);
}

std::vector<EquipDataPtr> ToolChoice::Find() {
    const EquipTableData* carried = WornTools::FindCarried();
    if (!carried) return {};
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(carried->equipType);
    // A rival for his stand goes before anything untried. Here the worn one comes first in the
    // pair, below it comes second.
    if (const EquipDataPtr rival = FindRival(*carried); rival && IsWorthATap(GrowthBy(*rival).HitsHarder()))
        return {worn, rival};
    // With a plain tool on his back there is no question: TakeBest gives him the untried one by
    // itself.
    const EquipDataPtr untried = carried->joinsInWith.empty() ? nullptr : FindUntried();
    return untried ? std::vector{untried, worn} : std::vector<EquipDataPtr>();
}

std::map<int, EquipDataPtr> ToolChoice::StandsWith(const EquipDataPtr& tool) {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    std::map<int, EquipDataPtr> then;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr better = tools.FindBetterEquip(slot)) then[slot] = better;
    // Set last, so it displaces the better one of its own stand: with better ones for 0 and 2 and
    // a tool of type 2, stand 0 gets the better one and stand 2 the tool.
    if (tool) then[SlotOf(*tool)] = tool;
    return then;
}

HeroGrowth ToolChoice::GrowthBy(const EquipData& tool) {
    // Counts the better tools of the other stands too, not this one alone. The copy is there
    // because StandsWith takes a shared pointer.
    return LeaderGrowthWith(StandsWith(std::make_shared<EquipData>(tool)));
}

bool ToolChoice::IsStronger(const EquipData& tool, const EquipData& other) {
    // The difference of two growths is judged: 18 against 12 has to be worth a tap as 6.
    return IsWorthATap(GrowthBy(tool).HitsHarder() - GrowthBy(other).HitsHarder());
}

std::string ToolChoice::TellDifference(const EquipData& tool, const EquipData& other) {
    const std::string way = TellWay(tool);
    const HeroGrowth growth = GrowthBy(tool);
    const int more = growth.HitsHarder() - GrowthBy(other).HitsHarder();
    // If both make him hit equally hard, only the way of fighting is told.
    if (more == 0) return way;
    return way + '\n' + (growth.HitsHarder() > 0 ? growth.TellAttack() : GetString("GameUI_HitsAsNow"));
}

void ToolChoice::TakeBest(const Action& then) {
    TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* carried = WornTools::FindCarried();
    if (carried && !carried->joinsInWith.empty()) WornTools::Carry(carried->equipType);
    // An untried tool overrides what was set to be carried just above, and is handed to AutoEquip
    // as the chosen one.
    if (const EquipDataPtr untried = FindUntried()) {
        WornTools::Carry(SlotOf(*untried));
        return tools.AutoEquip(untried, then);
    }
    // AutoEquip takes then along; with nothing to put up it is called here, so whoever waits for
    // it goes on.
    if (tools.HasBetterEquip())
        tools.AutoEquip(nullptr, then);
    else if (then)
        then();
}

void ToolChoice::PutUpUnfelt() {
    std::vector<EquipDataPtr> best;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr better = TimeSpaceData::instance().FindBetterEquip(slot)) best.push_back(better);
    const bool areNew = std::ranges::all_of(best, [](const EquipDataPtr& tool) { return tool->newEquip; });
    const HeroGrowth growth = LeaderGrowthByBest();
    // all_of is true for an empty list, so that is asked separately. One tool that is not new
    // stops them all, and so does a growth that he would feel or that makes him last less long.
    if (best.empty() || !areNew || growth.IsFelt() || growth.LastsLonger() < 0) return;
    PlayFabApiManager::instance().RequestEquipList(best, [] { AccountNews::heroesChanged(); });
}

void ToolChoice::TakeBestOrAsk() {
    if (Find().empty()) TakeBest();
}

void ToolChoice::TakeBought(const EquipDataPtr& tool) {
    const bool joinsIn = tool && !tool->cachedEquipTableData()->joinsInWith.empty();
    // A null tool makes joinsIn false, so neither LeaderGainBy nor Take gets it. A tool that joins
    // in but brings no gain goes the usual way.
    joinsIn&& LeaderGainBy(tool) > 0 ? Take(tool) : TakeBestOrAsk();
}

void ToolChoice::LeaveInLoft(const std::vector<EquipDataPtr>& choice) {
    for (const EquipDataPtr& asked : choice) {
        // Both marks have to go: FindRival asks for newEquip, FindUntried for what WornTools
        // knows.
        asked->newEquip = false;
        WornTools::Know(*asked->cachedEquipTableData());
    }
}

void ToolChoice::Take(const EquipDataPtr& tool, const Action& then) {
    TimeSpaceData& tools = TimeSpaceData::instance();
    // Has to come before Carry, as Find starts from the tool carried so far and would give another
    // pair afterwards.
    LeaveInLoft(Find());
    WornTools::Carry(SlotOf(*tool));
    // Also needed when the tool is already on its stand but others have better ones waiting. The
    // toast below is only for the case that nothing changes and nothing follows.
    if (!tools.IsEquipped(*tool) || tools.HasBetterEquip()) return tools.AutoEquip(tool, then);
    if (then) return then();
    ToastCanvas::instance().ShowToast(GetString("GameUI_KeepsTool", GetString(tool->cachedEquipTableData()->nameId)));
}
