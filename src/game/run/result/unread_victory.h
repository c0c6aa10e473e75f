#pragma once
#include "engine/core/routine.h"

struct RunOutcome;

/// The last victory that has opened a road, until the player leaves the page that tells of it: the program may end
/// before. The next start begins with that page.
namespace UnreadVictory {

/// As the back end has accepted it, before it is booked on the device.
void Keep(int chapter, const RunOutcome& run);
void Forget();
bool Exists();
/// Leads from the Landing there where he would be, had nothing happened.
Routine Show();

}  // namespace UnreadVictory
