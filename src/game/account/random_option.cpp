/*
 * Rolls the options of equipment: how many there are, how many transmutes remain, which status an
 * option raises and by what value. Values come from the range and distribution that a table row
 * names, cut to four decimals. Counts and kinds are weighted draws: a number up to the sum of the
 * weights is drawn, and the first entry whose running sum reaches it wins.
 */
#include "game/account/random_option.h"

#include <initializer_list>

#include "engine/core/random.h"
#include "game/account/random_from_distribution.h"
#include "game/basics/table_data_manager.h"

namespace {

/// Draws a number by the weights of 0, 1, 2 and so on.
int DrawCount(std::initializer_list<float> weights) {
    // Weights needn't add up to 1 or 100. With 50, 30 and 20, a draw of 65 lies above 50 but not
    // above 80, so the count is 1.
    float total = 0;
    for (const float weight : weights) total += weight;
    const float drawn = Random::global().Range(0, total);
    float reached = 0;
    int count = 0;
    for (const float weight : weights) {
        reached += weight;
        if (drawn <= reached) return count;
        ++count;
    }
    return 0;
}

}  // namespace

// `f1` is the skew, exponent or slope, depending on the type; Uniform and Distribution ignore it.
// Linear ignores `leftRight`, because the sign of its slope already gives the side.
float RandomOption::GetRandomRange(float min, float max, int randType, float f1, int leftRight) {
    const auto direction = leftRight == 1 ? RandomFromDistribution::Left : RandomFromDistribution::Right;
    switch (randType) {
        case Uniform:
            return Random::global().Range(min, max);
        case Curve:
            return RandomFromDistribution::RandomRangeSlope(min, max, f1, direction);
        case Exponential:
            return RandomFromDistribution::RandomRangeExponential(min, max, f1, direction);
        case Linear:
            return RandomFromDistribution::RandomRangeLinear(min, max, f1);
        case Distribution:
            // The limits are fixed at the 80 % level, so about one in five normal draws falls
            // outside and is repeated.
            return RandomFromDistribution::RandomRangeNormalDistribution(min, max, RandomFromDistribution::_80);
    }
    // An unknown type gives 0, even where that lies outside the limits.
    return 0;
}

float RandomOption::GetTruncate(float value) {
    // Cuts towards zero instead of rounding: 0.12349 becomes 0.1234 and -0.12349 becomes -0.1234.
    // The product is formed in double, since in float it could round up to the next whole number
    // before the cut.
    return float(std::trunc(double(value) * 10000) / 10000);
}

float RandomOption::GetRandomEquipMainOption(const EquipTableData& row) {
    return GetTruncate(GetRandomRange(row.min, row.max, row.randType, row.f1, row.leftRight));
}

float RandomOption::GetRandomEquipSubOption(const OptionTableData& row) {
    return GetTruncate(GetRandomRange(row.min, row.max, row.randType, row.f1, row.leftRight));
}

int RandomOption::GetRandomOptionCount(int innerGrade) {
    const InnerGradeTableData* row = TableDataManager::instance().FindInnerGradeTableData(innerGrade);
    // The place of a weight is the count it stands for, so the order matters. An inner grade
    // without a row gives 0.
    return row ? DrawCount({row->zeroOptionWeight, row->oneOptionWeight, row->twoOptionWeight, row->threeOptionWeight})
               : 0;
}

int RandomOption::GetTransmuteRemainCount(int innerGrade) {
    const InnerGradeTableData* row = TableDataManager::instance().FindInnerGradeTableData(innerGrade);
    // Eight weights, for 0 to 7 transmutes.
    return row ? DrawCount({row->zeroTransmuteWeight, row->oneTransmuteWeight, row->twoTransmuteWeight,
                            row->threeTransmuteWeight, row->fourTransmuteWeight, row->fiveTransmuteWeight,
                            row->sixTransmuteWeight, row->sevenTransmuteWeight})
               : 0;
}

void RandomOption::GenerateRandomOption(int optionType, int innerGrade, eActorStatus& status, float& value,
                                        eActorStatus exceptType) {
    // Rows hold their status as text, so the excluded one is compared by name.
    const std::string_view except = ActorStatusName(exceptType);
    const auto fits = [&](const OptionTableData& row) {
        return row.optionType == optionType && row.innerGrade == innerGrade && row.option != except;
    };
    const auto rows = TableDataManager::instance().optionTable.dataArray;
    float total = 0;
    for (const OptionTableData& row : rows)
        if (fits(row)) total += row.createWeight;
    // Both loops must use the same filter, or the sum would not match the rows that are walked
    // through afterwards.
    const float drawn = Random::global().Range(0, total);
    float reached = 0;
    for (const OptionTableData& row : rows) {
        if (!fits(row)) continue;
        reached += row.createWeight;
        // The first fitting row whose running sum reaches the draw sets both results. If no row
        // fits, `status` and `value` keep what the caller put there.
        if (drawn > reached) continue;
        ParseActorStatus(row.option, status);
        value = GetRandomEquipSubOption(row);
        return;
    }
}
