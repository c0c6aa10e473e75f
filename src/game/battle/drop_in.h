#pragma once
#include "engine/core/ref.h"

class Actor;
class SceneObject;

/// Somebody comes down from above, only to be seen: the body stands there from the start.
void DropIn(Actor& actor, float height, float wait, const Ref<SceneObject>& effect);
