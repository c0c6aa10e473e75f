#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// A short flash of everything that is drawn below an object.
class HitBlink final : public Component {
public:
    static void ShowHitBlink(SceneObject& root);
};

/// A bright rim on the side that was struck.
class HitRimBlink final : public Component {
public:
    /// `firstCaching` only prepares the materials, so that the first hit does not stall.
    static void ShowHitRimBlink(SceneObject& root, const Vec3& hitNormal, bool firstCaching = false);
};
