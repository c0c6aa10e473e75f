#pragma once
#include <string>

struct StagePenaltyTableData;

/// What a place does to some heroes, and to which of the player's.
std::string TellPenalty(const StagePenaltyTableData& row);
/// "Lamp"
std::string ElementHitBy(const StagePenaltyTableData& row);
