#pragma once
#include <span>

#include "engine/render/effects/effect_shapes.h"

struct CameraView;

/// Where the player's own lights together would cover more than a part of the picture, all of them get thinner and
/// paler: most of all what is large and what has nearly gone, so that a shot stays a shot. Few are never touched.
void KeepLightInBudget(std::span<EffectQuad> lights, std::span<RibbonVertex> lines, const CameraView& view,
                       float budget);
