#pragma once
#include <string>

/// Whoever comes out of a box shows what he can do where the last boss of the road ahead waits, without that boss. Then
/// the player says who walks next, as with whoever joins on a road.
namespace TrialArena {

void Show(const std::string& actorId);

}  // namespace TrialArena
