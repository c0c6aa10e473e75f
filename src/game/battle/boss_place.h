#pragma once
#include "engine/core/math.h"

class Actor;

/// Where a boss may stand, so that one sees him and has room on every side of him. Anybody else goes wherever he wants.
namespace BossPlace {

/// On the very first road one learns to step away from whoever comes close.
bool IsKept(const Actor& actor);

/// He walks around the middle of the room alone. Two of them share it, so that nobody takes one for the other, or is
/// caught between them. Whoever has ended up between him and a wall is let out: he walks over to the other half.
Vec3 Walking(const Actor& boss, const Vec3& goal);

/// Where he winds up: on the open side of whom he fights, so far from him that one sees what he does, but no farther
/// than that one reaches. The place where he stands if that will do.
Vec3 Striking(const Actor& boss);

/// A leap may lead him farther, but leaves a way between him and the wall.
Vec3 Landing(const Actor& boss, const Vec3& goal);

}  // namespace BossPlace
