#pragma once
#include <map>
#include <vector>

#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// What the page of the hero who leads shows, if these tools stood on the stands that are named. Null leaves one empty.
HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools);
/// How much attack his page gains by this tool in the place of the one of its kind.
int LeaderGainBy(const EquipDataPtr& tool);
/// Of several, how much each one adds to those before it: together it is what he gains by all.
std::vector<int> LeaderGainsTogether(const std::vector<EquipDataPtr>& tools);
/// How much he gains by a tool of that kind that he doesn't have yet, as it usually is.
int LeaderGainByUsual(const EquipTableData& row);
/// How much more it shows with this tool than with none of its kind.
int LeaderShareOf(const EquipDataPtr& tool);
/// The same once this tool stands there, if its score rises by so many points.
int LeaderGainBySharpening(const EquipData& tool, float points);
/// The same with the best of each kind.
int LeaderGainByBest();
/// As much as a third of a level. Less waits until more has come together.
bool IsBestWorthATap();
