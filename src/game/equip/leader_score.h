#pragma once
#include <map>

#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// What the page of the hero who leads shows, if these tools stood on the stands that are named. Null leaves one empty.
HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools);
