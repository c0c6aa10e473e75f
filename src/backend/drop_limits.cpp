/*
 * Works out upper bounds for rewards from the drop tables. Of adds up the most that a single drop
 * can give, OfAny takes the highest bounds over several drops, and MostGoldOfRun stretches the
 * richest drop to a whole run.
 */
#include "backend/drop_limits.h"

#include <algorithm>
#include <cmath>

#include "data/drops.h"
#include "data/tables.h"

namespace {

// Far above what a stage holds and what perks add, since a run that is refused is lost for the player.
constexpr int kDropsOfStage = 300;
constexpr int kGoldFactor = 4;

// An unknown id gives limits of zero, so such a drop allows nothing.
DropLimits Of(const TableSet& tables, std::string_view dropId) {
    DropLimits limits;
    const DropTableData* row = tables.FindDropTableData(dropId);
    if (!row) return limits;
    for (std::size_t i = 0; i < row->dropEnum.size() && i < row->maxValue.size(); ++i) {
        // Rounds up, so a maximum of 2.3 allows 3.
        const int most = static_cast<int>(std::ceil(row->maxValue[i]));
        switch (eDropType(row->dropEnum[i])) {
            case eDropType::Gold:
                limits.gold += most;
                break;
            case eDropType::Diamond:
                limits.diamonds += most;
                break;
            case eDropType::Gacha:
                // Counts one item per entry, whatever its maximum value says.
                limits.items += 1;
                break;
            case eDropType::Origin:
                limits.characters += 1;
                break;
            case eDropType::PowerPoint:
            case eDropType::Balance:
                limits.powerPoints += most;
                break;
            default:  // stays on the device
                break;
        }
    }
    return limits;
}

}  // namespace

DropLimits DropLimits::OfAny(const TableSet& tables, const std::vector<std::string_view>& dropIds) {
    DropLimits most;
    for (std::string_view dropId : dropIds) {
        const DropLimits limits = Of(tables, dropId);
        // Each field is raised on its own: drops with 100 gold and with 5 diamonds together allow
        // both.
        most.gold = std::max(most.gold, limits.gold);
        most.diamonds = std::max(most.diamonds, limits.diamonds);
        most.items = std::max(most.items, limits.items);
        most.characters = std::max(most.characters, limits.characters);
        most.powerPoints = std::max(most.powerPoints, limits.powerPoints);
    }
    return most;
}

std::int64_t MostGoldOfRun(const TableSet& tables, int chapter, int stages) {
    std::int64_t richest = 0;
    for (const StageTableData& stage : tables.stageTable.dataArray)
        if (stage.chapter == chapter)
            richest =
                std::max(richest, DropLimits::OfAny(tables, {stage.defaultNormalDropId, stage.defaultBossDropId}).gold);
    // Monsters are not filtered by chapter, so the richest extra drop of any monster counts.
    for (const MonsterTableData& monster : tables.monsterTable.dataArray)
        if (!monster.addDropId.empty()) richest = std::max(richest, Of(tables, monster.addDropId).gold);
    // A richest drop of 10 over 3 stages gives 10 * 300 * 4 * 3 = 36000. Zero stages count as one.
    return richest * kDropsOfStage * kGoldFactor * std::max(stages, 1);
}
