#pragma once
#include <string>

#include "game/account/equip_data.h"

/// What a tool is good for that nobody will carry: which one of those in use it sharpens best, and by how much if one
/// would notice that.
std::string TellSpareUse(const EquipDataPtr& tool);
/// One would notice it.
bool HasSpareUse(const EquipDataPtr& tool);
