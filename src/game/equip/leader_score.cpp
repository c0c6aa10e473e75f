/*
 * Measures what tools would do for the leading hero by putting them into TimeSpaceData for a
 * moment, scoring him and putting the old ones back. The other functions mostly choose the tools,
 * keyed by slot, and compare two such scores. The inventory is shared, so it holds the trial tools
 * while a score is being taken.
 */
#include "game/equip/leader_score.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/drops/worn_tools.h"

HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    return leader ? ScoreWith(*leader, std::move(tools)) : HeroScore();
}

HeroScore ScoreWith(const CharacterData& grown, std::map<int, EquipDataPtr> tools) {
    // Each run swaps the map with the slots. If B is worn and the map holds A, the first run
    // leaves A in the slot and B in the map, and the second reverses that. Leaving between the two
    // would keep the trial tools on.
    const auto exchange = [&] {
        for (auto& [slot, tool] : tools) tool = TimeSpaceData::instance().Try(slot, tool);
    };
    exchange();
    const HeroScore score = HeroScore::Of(grown);
    exchange();
    return score;
}

HeroGrowth LeaderGrowthWith(std::map<int, EquipDataPtr> tools) {
    // An empty map changes no slot, so the first score is that of the tools worn now.
    return {LeaderScoreWith({}), LeaderScoreWith(std::move(tools))};
}

HeroGrowth LeaderGrowthByBest() {
    std::map<int, EquipDataPtr> better;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = TimeSpaceData::instance().FindBetterEquip(slot)) better[slot] = tool;
    return LeaderGrowthWith(better);
}

namespace {

/// He has seen it large, and wants it at once, however little it adds. The next one of that kind is no news.
bool HasUntriedOne() {
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr better = TimeSpaceData::instance().FindBetterEquip(slot))
            if (better->newEquip && WornTools::IsUntried(*better->cachedEquipTableData())) return true;
    return false;
}

}  // namespace

bool IsBestWorthATap() {
    if (!TimeSpaceData::instance().HasBetterEquip()) return false;
    const int gain = LeaderGrowthByBest().HitsHarder();
    // A gain too small for IsWorthATap still counts if it is above zero and one of the better
    // tools is new and untried.
    return IsWorthATap(gain) || (gain > 0 && HasUntriedOne());
}

bool IsWorthATap(int gain) {
    constexpr int kPartsOfALevel = 3;
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    if (!leader) return false;
    CharacterData below = *leader, above = *leader;
    // Compares with the step up to his present level, 7 to 8 for a hero at 8; at level 1 it takes
    // the step from 1 to 2. Both are copies, so the leader himself stays as he is.
    below.powerLevel = std::max(leader->powerLevel - 1, 1);
    above.powerLevel = below.powerLevel + 1;
    // Multiplying avoids the rounding of a division: if a level gives 10 percent, a gain of 4
    // passes with 12 and a gain of 3 fails with 9.
    return gain * kPartsOfALevel >= HeroGrowth::Of(below, above).HitsHarder();
}

HeroGrowth LeaderGrowthBy(const EquipDataPtr& tool) {
    return LeaderGrowthWith({{tool->cachedEquipTableData()->equipType, tool}});
}

HeroGrowth LeaderGrowthOverNone(const EquipDataPtr& tool) {
    const int slot = tool->cachedEquipTableData()->equipType;
    // Naming the slot on both sides takes the worn tool out of the comparison.
    return {LeaderScoreWith({{slot, nullptr}}), LeaderScoreWith({{slot, tool}})};
}

int LeaderGainBy(const EquipDataPtr& tool) {
    return LeaderGrowthBy(tool).HitsHarder();
}

std::vector<HeroGrowth> LeaderGrowthTogether(const std::vector<EquipDataPtr>& tools) {
    std::vector<HeroGrowth> gains;
    std::map<int, EquipDataPtr> taken;
    HeroScore before = LeaderScoreWith({});
    for (const EquipDataPtr& tool : tools) {
        std::map<int, EquipDataPtr> with = taken;
        with[tool->cachedEquipTableData()->equipType] = tool;
        const HeroScore then = LeaderScoreWith(with);
        gains.push_back({before, then});
        // Only a tool that raises the attack stays for the next ones. From 100, a first tool
        // reaching 110 is kept; a second giving 105 is listed as 110 to 105 and dropped, and the
        // third is again measured from 110.
        if (then.attack > before.attack) taken = with, before = then;
    }
    return gains;
}

EquipDataPtr ToolForSale(const EquipTableData& row) {
    return TimeSpaceData::instance().Foresee(row);
}

HeroGrowth LeaderGrowthByToolForSale(const EquipTableData& row) {
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row.equipType);
    // It would lie in the Loft while he keeps the one that he carries.
    if (worn && TimeSpaceData::isKept && TimeSpaceData::isKept(*worn, *ToolForSale(row))) return LeaderGrowthWith({});
    return LeaderGrowthWith({{row.equipType, ToolForSale(row)}});
}

HeroGrowth LeaderGrowthIfTaken(const EquipTableData& row) {
    // A tool with joinsInWith set skips the isKept test and is scored as if worn.
    return row.joinsInWith.empty() ? LeaderGrowthByToolForSale(row)
                                   : LeaderGrowthWith({{row.equipType, ToolForSale(row)}});
}

int LeaderGainByToolForSale(const EquipTableData& row) {
    return LeaderGrowthByToolForSale(row).HitsHarder();
}

float LeaderAttackWith(const EquipDataPtr& tool) {
    return LeaderGrowthBy(tool).after.attack;
}

HeroGrowth LeaderGrowthBySharpening(const EquipData& tool, float points) {
    const int slot = tool.cachedEquipTableData()->equipType;
    // Two copies leave the given tool untouched, and since both go into the same slot, only the
    // added points make the difference.
    const auto now = std::make_shared<EquipData>(tool), then = std::make_shared<EquipData>(tool);
    then->mainStatusValue = StatusBase::GrowAttack(now->mainStatusValue, points);
    return {LeaderScoreWith({{slot, now}}), LeaderScoreWith({{slot, then}})};
}
