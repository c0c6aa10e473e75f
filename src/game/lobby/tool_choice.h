#pragma once
#include <vector>

#include "game/account/equip_data.h"
#include "game/lobby/choice_card.h"

/// Whoever has won a tool that fights along decides whether he carries it from now on, or the one before. Both make him
/// stronger all the same, so nothing is lost by a change of mind.
namespace ToolChoice {

/// The one that he carries, and the new one. None where there is nothing to choose.
std::vector<EquipDataPtr> Find();
ChoiceCard::Choice Describe(const EquipData& tool);
/// And puts the best ones to use.
void Take(const EquipData& tool);

}  // namespace ToolChoice
