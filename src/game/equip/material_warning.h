#pragma once
#include <string>
#include <vector>

#include "game/account/equip_data.h"

// What the player is asked before good tools are used up: string ids, empty when there is nothing to ask.

std::string CheckEnhanceAlert(const EquipData& equipData, const std::vector<EquipDataPtr>& materials);
std::string CheckAmplifyRandomAlert(const EquipData& equipData, const std::vector<EquipDataPtr>& materials);
std::string CheckTransmuteAlert(const EquipData& equipData, const EquipDataPtr& material);
