#pragma once

/// Somebody new, as long as the next box for Pearls holds him for certain.
namespace SureHero {

bool IsInBox();
/// He could be had now, and not any more once so many Pearls are spent on something else: that never calls the player.
bool IsLostFor(int pearls);

}  // namespace SureHero
