#pragma once
#include <string>

#include "game/account/equip_data.h"

// The values of tools as the player reads them.

/// Attack and life are numbers, everything else a rate.
bool IsRate(eActorStatus status);
/// One value of that kind: "1,234" or "4.5%".
std::string StatusText(eActorStatus status, float value);
/// With one decimal at most, for a first look.
std::string RoundStatusText(eActorStatus status, float value);
/// The way from one value to another.
std::string StatusGainText(eActorStatus status, float from, float to);
/// The same as a number, rates in percent.
float StatusNumber(eActorStatus status, float value);
/// What a roll brought. Only the best one may look like it.
std::string OptionText(const EquipData::RandomOptionInfo& option);
/// The name of the kind, translated.
std::string StatusName(eActorStatus status);

/// How full the Loft is, "41 / 200".
std::string InventoryCountText();
