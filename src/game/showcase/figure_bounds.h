#pragma once
#include "engine/core/bounds.h"

class SceneObject;
class Transform;

/// What is seen of a figure in its pose, from where a stage stands.
Bounds BoundsOf(const SceneObject& figure, const Transform& stage);
