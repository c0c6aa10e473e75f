#pragma once
#include "data/json.h"
#include "engine/core/math.h"
#include "engine/text/distance_field.h"

/// An icon described by distances: a list of simple forms whose sum is drawn.
///
///     [ { "circle": [0, 0, 0.8], "cut": [ { "line": [-0.5, 0, 0.5, 0, 0.1] } ] }, { "box": [0, -0.8, 0.4, 0.1, 0.05] }
///     ]
///
/// Coordinates go from -1 to 1, y upwards. Forms: `circle` [x, y, radius], `ring` [x, y, radius, half width],
/// `box` [x, y, half width, half height, corner radius], `line` [x, y, x, y, half width], `polygon` [x, y, x, y, …],
/// `star` [points, outer, inner radius], `gear` and `wave` [teeth, radius, tooth height], `side` [x, y, distance]: all
/// that lies nearer than that along a direction, `all` [forms]. Each may have `round` (grows by that), `cut` (without
/// these forms), `within` (only inside these), `turn` (degrees, clockwise), `mirror` (its right half on both sides),
/// `at` [x, y].
class IconShape {
public:
    /// Empty when it describes nothing; `error` tells what is wrong.
    static DistanceField Draw(const Json& forms, std::string& error);
    /// Texels on each side of the field, the spread included.
    static constexpr int kSide = 96 + 2 * DistanceField::kSpread;
};
