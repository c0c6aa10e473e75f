#pragma once
#include <vector>

#include "game/account/equip_data.h"

/// Whoever has won a tool that fights along decides whether he carries it from now on, or the one before. Both make him
/// stronger all the same, so nothing is lost by a change of mind.
namespace ToolChoice {

/// The one that he carries, and the new one. None where there is nothing to choose: a better one of the kind that he
/// carries takes its place.
std::vector<EquipDataPtr> Find();
/// And puts the best ones to use.
void Take(const EquipData& tool);
/// Whoever is not asked goes on with the one that he knows.
void TakeBest();

}  // namespace ToolChoice
