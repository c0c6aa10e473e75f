#pragma once
#include "engine/content/assets.h"
#include "engine/core/curve.h"

/// A curve over seconds that several things share, below `content/animations/`.
struct AnimationCurveAsset {
    static constexpr const char* kFolder = "animations";
    static void Describe(Fields& fields) { fields.Add<&AnimationCurveAsset::curve>(); }

    Curve curve;
};
