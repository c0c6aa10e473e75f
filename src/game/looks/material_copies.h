#pragma once
#include <vector>

#include "engine/render/material/material.h"

class SceneObject;

/// The materials of everything that is drawn below an object, as far as they have that property: each renderer's own
/// copies, so that nobody else changes with it.
std::vector<MaterialRef> OwnMaterialsWith(const SceneObject& root, int property);
