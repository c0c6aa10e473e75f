#pragma once
#include <map>
#include <vector>

#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// What the page of the hero who leads shows, if these tools stood on the stands that are named. Null leaves one empty.
HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools);
/// And if he had grown like that.
HeroScore ScoreWith(const CharacterData& grown, std::map<int, EquipDataPtr> tools);
// Percent: so much harder he hits, however high the numbers on his page stand.

/// By this tool in the place of the one of its kind.
int LeaderGainBy(const EquipDataPtr& tool);
/// Of several, what each one adds to those before it.
std::vector<int> LeaderGainsTogether(const std::vector<EquipDataPtr>& tools);
/// As it hangs in the shop today, or is given.
EquipDataPtr ToolForSale(const EquipTableData& row);
int LeaderGainByToolForSale(const EquipTableData& row);
/// With this tool rather than with none of its kind.
int LeaderShareOf(const EquipDataPtr& tool);
/// Once this tool stands there, if its score rises by so many points.
int LeaderGainBySharpening(const EquipData& tool, float points);
/// With the best of each kind.
int LeaderGainByBest();
/// As much as a third of a level. Less waits until more has come together.
bool IsWorthATap(int gain);
bool IsBestWorthATap();
