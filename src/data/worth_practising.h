#pragma once
#include <algorithm>

#include "data/growth_rows.h"

/// The level up to which practice is of use to a hero soon: his next two, or nearly that of a master from whom he can
/// learn.
constexpr int WorthPractisingTo(int level, int highestLevel) {
    constexpr int kNext = 2, kBehind = 4;
    return std::max(level + kNext, highestLevel < PowerLevelTableData::kMaster ? 0 : highestLevel - kBehind);
}
