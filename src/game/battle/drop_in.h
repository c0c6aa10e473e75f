#pragma once
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Actor;
class SceneObject;

/// Somebody comes down from above, only to be seen: the body stands there from the start.
void DropIn(Actor& actor, float height, float wait, const Ref<SceneObject>& effect);
/// Somebody who stands there already is seen to run the last steps, towards where he looks.
void RunIn(Actor& actor);
/// Somebody who stands there already is seen to leap there, out of where he was.
void LeapIn(Actor& actor, const Vec3& from, const Ref<SceneObject>& splash);
