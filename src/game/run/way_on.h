#pragma once
#include <functional>
#include <string>

#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// From a walk straight onto the next road, or onto the same one for whoever has fallen. What waits on the Landing goes
/// on waiting there; only the levels that gold buys are offered on the way, because whoever passes them by may fall.
namespace WayOn {

/// Nothing on the Landing has its turn before the road.
bool IsOpen();
/// Gifts or a full chest: the way there bears a mark.
bool HasGiftsAtHome();
/// The levels that come along; no price where there are none.
struct Growth {
    int level = 0;
    int price = 0;
    HeroGrowth more;
};
/// With the tools that he will have by then, and that one on his back if it is named: what they add is part of it.
Growth FindGrowth(const EquipDataPtr& carried = nullptr);
/// Whoever leads puts up his best tools, carries that one if it is named, and takes the levels that he can pay
/// (`LevelsInReach::BeforeWalk`) if the player has said so. The Landing to which `leave` leads begins with that step:
/// where the way is open it is a glimpse on the way.
void Begin(bool buysLevels, const std::function<void(Action firstStep)>& leave, const EquipDataPtr& carried = nullptr);
/// Only the levels.
void Grow(const Action& then);

}  // namespace WayOn
