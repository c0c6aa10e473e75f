#pragma once
#include "engine/core/math.h"

class Actor;

/// Where a boss may stand, so that one sees him and has room on every side of him. Anybody else goes wherever he wants.
namespace BossPlace {

/// He walks around the middle of the room alone. Two of them share it, so that nobody takes one for the other, or is
/// caught between them. Whoever has ended up between him and a wall is let out: he walks over to the other half.
Vec3 Walking(const Actor& boss, const Vec3& goal);

/// A leap may lead him farther, but leaves a way between him and the wall.
Vec3 Landing(const Actor& boss, const Vec3& goal);

}  // namespace BossPlace
