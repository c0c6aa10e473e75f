#pragma once
#include "engine/core/math.h"

struct MeHitObject;

/// What is seen of a hit beside the one who is struck: an effect where it lands, and a line from where it came. Both
/// end by themselves.
struct HitEffect {
    /// Nothing without `showHitEffect`.
    static void ShowHitEffect(const MeHitObject& meHit, int teamId, const Vec3& contactPoint,
                              const Vec3& contactNormal);
    static void ShowHitEffectLineRenderer(const MeHitObject& meHit, int teamId, const Vec3& startPoint,
                                          const Vec3& contactPoint);
};
