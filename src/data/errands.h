#pragma once
#include <algorithm>
#include <cmath>

#include "data/game_rules.h"

/// What an errand pays: its gold grows with the chapters as that of a walk does.
inline int ErrandGold(int rewardGold, int highestChapter) {
    const int chapters = std::max(0, highestChapter - OpenContents::Chaos);
    return 10 * static_cast<int>(std::lround(rewardGold * std::pow(1.25, chapters) / 10));
}
