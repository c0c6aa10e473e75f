#pragma once

/// Somebody new, as long as the next box for Pearls holds him for certain.
namespace SureHero {

bool IsInBox();
/// So many are missing for him once that many are spent on something else: that never calls the player. 0 while there
/// is enough for both.
int PearlsLackingAfter(int pearls);

}  // namespace SureHero
