#pragma once
#include <unordered_map>

#include "engine/core/instances.h"
#include "game/battle/recent_losses.h"

class MonsterActor;

/// On a road that is not won yet a boss shows what he can do, whatever skills somebody has found: within four seconds
/// its last one loses no more than a fifth of his HP, from the tenth road on a seventh, so that he stands for half a
/// minute, and one in the middle a quarter. The very first boss would fall to one ultimate. Whoever has fallen on that
/// road has seen it: the harder he strikes when he comes back, the more they can lose.
class BossPace final : public SceneService<BossPace> {
public:
    /// What is left of the damage to him.
    float Soften(float damage, const MonsterActor& boss);

private:
    std::unordered_map<int, RecentLosses> _losses;  // by instance
};
