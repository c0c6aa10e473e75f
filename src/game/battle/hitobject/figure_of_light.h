#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/scene.h"

/// A double of a hero: the figure that sits for his portrait, as if it were of light. None when he has no portrait.
Ref<SceneObject> MakeFigureOfLight(const std::string& actorId, const Color& color, SceneObject* parent = nullptr);
