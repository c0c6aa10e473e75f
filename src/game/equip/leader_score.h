#pragma once
#include <map>
#include <vector>

#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// What the page of the hero who leads shows, if these tools stood on the stands that are named. Null leaves one empty.
HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools);
/// And if he had grown like that.
HeroScore ScoreWith(const CharacterData& grown, std::map<int, EquipDataPtr> tools);
/// What they make of him.
HeroGrowth LeaderGrowthWith(std::map<int, EquipDataPtr> tools);
/// This tool in the place of the one of its kind.
HeroGrowth LeaderGrowthBy(const EquipDataPtr& tool);
/// This tool on an empty stand: what it is worth, beside others and whatever is in use.
HeroGrowth LeaderGrowthOverNone(const EquipDataPtr& tool);
/// So much harder he hits with it, in percent: to weigh it.
int LeaderGainBy(const EquipDataPtr& tool);
/// Of several, what each one adds to those before it.
std::vector<HeroGrowth> LeaderGrowthTogether(const std::vector<EquipDataPtr>& tools);
/// As it hangs in the shop today, or is given.
EquipDataPtr ToolForSale(const EquipTableData& row);
HeroGrowth LeaderGrowthByToolForSale(const EquipTableData& row);
/// One that fights along he can also carry in the place of his own.
HeroGrowth LeaderGrowthIfTaken(const EquipTableData& row);
int LeaderGainByToolForSale(const EquipTableData& row);
/// All that he has with this tool.
float LeaderAttackWith(const EquipDataPtr& tool);
/// Once this tool stands there, if its score rises by so many points.
HeroGrowth LeaderGrowthBySharpening(const EquipData& tool, float points);
/// With the best of each kind.
HeroGrowth LeaderGrowthByBest();
/// So many percent are as much as a third of a level. Less waits until more has come together.
bool IsWorthATap(int gain);
bool IsBestWorthATap();
