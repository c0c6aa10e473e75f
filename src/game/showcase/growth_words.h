#pragma once
#include <string>

#include "game/battle/growth_promise.h"
#include "game/showcase/hero_score.h"

/// What a purchase brings, as it is told wherever one buys: by the hits that it saves, else in percent.
std::string TellGrowth(const GrowthPromise::Words& promise, const HeroGrowth& growth);
