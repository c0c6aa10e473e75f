#pragma once
#include <vector>

#include "game/account/equip_data.h"

/// The tool that fights along is the player's choice. Whoever has won another one decides which of them he carries from
/// now on; what hangs around it is exchanged for better ones without a word.
namespace ToolChoice {

/// The one that he carries, and the new one. None where there is nothing to choose: one that is stronger, and fights in
/// the same way, takes its place.
std::vector<EquipDataPtr> Find();
/// A stronger one has come for the very place of the one that he carries, and fights otherwise.
bool HasRival();
/// Percent of attack if he carries that one, and puts up the best ones around it.
int GainOf(const EquipData& tool);
/// And puts the best ones to use.
void Take(const EquipDataPtr& tool);
/// Whoever is not asked goes on with the one that he knows.
void TakeBest();
/// At once, unless there is something to choose: the Landing asks for it.
void TakeBestOrAsk();
/// The worn one is not given up for the other one unasked.
bool IsKept(const EquipData& worn, const EquipData& other);

}  // namespace ToolChoice
