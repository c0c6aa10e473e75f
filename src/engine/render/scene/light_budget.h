#pragma once
#include <span>

#include "engine/render/effects/effect_shapes.h"

class DrawList;
struct CameraView;

/// How much the player's solid strikes crowd the picture.
struct Crowding {
    float left = 1;        // of each large one, so that together they stay in the budget
    float aroundHero = 0;  // how much thinner they are before the player's character
};

/// Where the player's own lights together would cover more than a part of the picture, all of them get thinner and
/// paler: most of all what is large and what has nearly gone, so that a shot stays a shot. Sparks get smaller too. Few
/// are never touched. They leave with the strikes that carry them. Amid a crowd no heap of sparks is a white blot.
void KeepLightInBudget(std::span<EffectQuad> lights, std::span<RibbonVertex> lines, const CameraView& view,
                       float budget, const Crowding& strikes = {});

/// Solid strikes, too, are seen through where there are many, most of all the large ones: a lone one only amid a crowd.
Crowding KeepStrikesInBudget(DrawList& list, const CameraView& view, float budget);
