/*
 * Works out what growing a tool costs, how likely it is and what comes of it. The Roll functions
 * draw random numbers and return an EquipRoll without changing the tool; applying it is up to the
 * caller. The Expected and Best functions draw nothing and give the average and the upper end.
 * Chances come from the enhance table through ChanceOf, prices from PricesOf, which fits them to
 * the player's highest chapter. Both kinds of amplifying share RollSteps and differ in the step
 * they pass.
 */
#include "game/equip/equip_rolls.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "data/chapter_gold.h"
#include "data/number_text.h"
#include "engine/core/random.h"
#include "game/account/player_data.h"
#include "game/account/random_option.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/equip/equip_text.h"

namespace {

// The level is the one to be reached, not the present one. Without a row for it the chance is 0.
float ChanceOf(int innerGrade, int level, const EquipData& material) {
    const EnhanceTableData* row = TableDataManager::instance().FindEnhanceTableData(innerGrade, level);
    return row ? row->Prob(material.cachedEquipTableData()->innerGrade) : 0;
}

/// One step for each material, until the best value is reached.
EquipRoll RollSteps(float value, float max, int materialCount, int gold, const std::function<float(float)>& step) {
    EquipRoll roll{.value = value};
    // A value already at its maximum uses nothing. With 100 gold a step and four materials,
    // reaching the maximum on the second gives used 2 and price 200.
    while (roll.used < materialCount && roll.value < max) {
        roll.value = std::min(step(roll.value), max);
        roll.price += gold;
        ++roll.used;
    }
    // Skipped at the maximum, so that this is returned exactly and can be compared for equality.
    if (roll.value < max) roll.value = RandomOption::GetTruncate(roll.value);
    return roll;
}

}  // namespace

InnerGradeTableData PricesOf(const EquipData& equipData) {
    const TableSet& tables = TableDataManager::instance();
    const auto* row = tables.FindInnerGradeTableData(equipData.cachedEquipTableData()->innerGrade);
    return row ? PricesAtChapter(tables, *row, PlayerData::instance().highestPlayChapter) : InnerGradeTableData();
}

int GetEnhancePrice(const EquipData& equipData, const std::vector<EquipDataPtr>& materials) {
    // The tool's own grade selects the prices, and each material's grade then selects one among
    // them.
    const InnerGradeTableData prices = PricesOf(equipData);
    int price = 0;
    for (const EquipDataPtr& material : materials)
        price += prices.EnhanceGold(material->cachedEquipTableData()->innerGrade);
    return price;
}

float ChanceToEnhance(const EquipData& equipData, const EquipData& material) {
    return ChanceOf(equipData.cachedEquipTableData()->innerGrade, equipData.enhanceLevel + 1, material);
}

float ExpectedEnhanceGain(const EquipData& equipData, const std::vector<EquipDataPtr>& materials) {
    const int level = equipData.enhanceLevel, steps = std::max(TimeSpaceData::instance().maxEnhanceLevel() - level, 0);
    // Entry n is the probability of having gained n levels with the materials so far. All entries
    // together stay at 1.
    std::vector<float> likelihood(std::size_t(steps) + 1);  // of each number of levels gained
    likelihood[0] = 1;
    for (const EquipDataPtr& material : materials) {
        // Counts down so that the share moved up to gained + 1 is not moved again by the same
        // material. The last entry has no way up, since the limit is reached there. Two materials
        // with a chance of 0.5 at each level turn {1, 0, 0} into {0.5, 0.5, 0} and then {0.25,
        // 0.5, 0.25}.
        for (int gained = steps - 1; gained >= 0; --gained) {
            const float risen = likelihood[std::size_t(gained)] *
                                ChanceOf(equipData.cachedEquipTableData()->innerGrade, level + gained + 1, *material);
            likelihood[std::size_t(gained)] -= risen;
            likelihood[std::size_t(gained) + 1] += risen;
        }
    }
    float attack = 0;
    for (int gained = 0; gained <= steps; ++gained)
        attack += likelihood[std::size_t(gained)] * float(equipData.GetMainStatusDisplayByEnhance(level + gained));
    // With no level left to gain, the only entry is the present level and the difference is 0.
    return attack - float(equipData.GetMainStatusDisplayByEnhance(level));
}

EquipRoll RollEnhance(const EquipData& equipData, const std::vector<EquipDataPtr>& materials) {
    const int innerGrade = equipData.cachedEquipTableData()->innerGrade;
    const int maxLevel = TimeSpaceData::instance().maxEnhanceLevel();
    EquipRoll roll{.level = equipData.enhanceLevel};
    for (const EquipDataPtr& material : materials) {
        // Stands before the count, so materials behind the limit remain unused.
        if (roll.level >= maxLevel) break;
        ++roll.used;
        const float chance = ChanceOf(innerGrade, roll.level + 1, *material);
        // A failure has already been counted as used and is paid for. The first test keeps a
        // chance of 0 from succeeding on a random value of exactly 0.
        if (chance <= 0 || Random::global().Value() > chance) continue;
        ++roll.successCount;
        ++roll.level;
    }
    // The loop takes materials in order, so the used ones are the first roll.used of them.
    roll.price = GetEnhancePrice(equipData, {materials.begin(), materials.begin() + roll.used});
    return roll;
}

EquipRoll RollAmplifyMain(const EquipData& equipData, int materialCount) {
    const InnerGradeTableData row = PricesOf(equipData);
    return RollSteps(equipData.mainOption, equipData.cachedEquipTableData()->max, materialCount, row.amplifyMainGold,
                     [&](float value) {
                         return value * RandomOption::GetRandomRange(row.amplifyMainMin, row.amplifyMainMax,
                                                                     row.amplifyMainRandType, row.amplifyMainF1,
                                                                     row.amplifyMainLeftRight);
                     });
}

EquipRoll RollAmplifyRandom(const EquipData& equipData, int optionIndex, int materialCount) {
    // The index must belong to an existing option that has a table row, as both are dereferenced.
    const EquipData::RandomOptionInfo& option = *equipData.GetOption(optionIndex);
    const OptionTableData& row = *option.cachedOptionTableData();
    return RollSteps(option.value, row.max, materialCount, PricesOf(equipData).amplifyRandomGold, [&](float value) {
        const float step = RandomOption::GetRandomRange(row.amplifyMin, row.amplifyMax, row.amplifyRandType,
                                                        row.amplifyF1, row.amplifyLeftRight);
        // Rates grow by addition, other values by a factor: a step of 0.02 turns a rate of 0.10
        // into 0.12, a step of 1.1 turns 50 into 55.
        return IsRate(option.statusType) ? value + step : value * step;
    });
}

// Starts from mainStatusValue, not from mainOption as RollAmplifyMain does, and so has another
// maximum. With a best factor of 1.1, two materials turn 100 into at most 121.
float BestAmplifiedMain(const EquipData& equipData, int materialCount) {
    return std::min(equipData.mainStatusValue * std::pow(PricesOf(equipData).amplifyMainMax, float(materialCount)),
                    equipData.GetMainStatusValueMax());
}

float BestAmplifiedOption(const EquipData::RandomOptionInfo& option, int materialCount) {
    const OptionTableData& row = *option.cachedOptionTableData();
    float value = option.value;
    for (int i = 0; i < materialCount; ++i)
        value = IsRate(option.statusType) ? value + row.amplifyMax : value * row.amplifyMax;
    return std::min(value, row.max);
}

std::string OptionRecord(eActorStatus status, float value) {
    return std::string(ActorStatusName(status)) + ":" + NumberText(value);
}
