#pragma once
#include <algorithm>
#include <cmath>

#include "data/game_rules.h"

/// What an errand pays: more gold from chapter to chapter.
inline int ErrandGold(int rewardGold, int highestChapter) {
    const int chapters = std::max(0, highestChapter - OpenContents::Chaos);
    return 10 * static_cast<int>(std::lround(rewardGold * std::pow(1.1, chapters) / 10));
}
