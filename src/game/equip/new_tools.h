#pragma once
#include <vector>

#include "game/account/equip_data.h"

/// Tools of a name that the player has never had, however good his others are: each of them deserves to be seen once.
namespace NewTools {

/// Which of these are, one of each name. They are known from then on.
std::vector<const EquipTableData*> Meet(const std::vector<EquipDataPtr>& found);

}  // namespace NewTools
