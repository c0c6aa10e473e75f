#pragma once
#include <algorithm>

#include "data/growth_rows.h"

/// A level that one hero has reached already costs the others less, the first ones hardly anything: so whoever came
/// early can follow. From `kFullPrice` on it makes no difference.
inline int GoldForLevel(const PowerLevelTableData& level, int highestLevel) {
    constexpr int kFullPrice = 25, kCoins = 10;
    if (level.powerLevel > highestLevel || level.powerLevel >= kFullPrice) return level.requiredGold;
    return std::max(level.requiredGold * level.powerLevel / kFullPrice / kCoins, 1) * kCoins;
}
