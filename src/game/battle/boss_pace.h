#pragma once
#include <unordered_map>

#include "engine/core/instances.h"
#include "game/battle/recent_losses.h"

class MonsterActor;

/// On a road that is not won yet a boss shows what he can do, whatever skills somebody has found: within four seconds
/// he loses no more than a fifth of his HP, at the end of a road a little less, and from the tenth road on a seventh,
/// so that he stands for half a minute. The very first boss would fall to one ultimate. Whoever has fallen on that road
/// has seen it: as many times as hard as he strikes when he comes back, as much more the boss can lose.
class BossPace final : public SceneService<BossPace> {
public:
    /// What is left of the damage to him.
    float Soften(float damage, const MonsterActor& boss);

private:
    float GrowthSinceFall();

    float _growthSinceFall = 0;                     // 0: nobody has asked
    std::unordered_map<int, RecentLosses> _losses;  // by instance
};
