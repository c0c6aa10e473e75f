#pragma once
#include "engine/core/math.h"
#include "engine/ui/canvas/canvas_part.h"

class Fields;

/// Colours the graphics on its object, from one colour at the upper edge to another at the lower one.
class Gradient final : public CanvasPart {
public:
    static void Describe(Fields& fields);

    Color color1, color2;
};

/// Takes the colours from the graphics on its object, as what cannot be afforded. Switched on and off with
/// `SetEnabled`.
class Grayscale final : public CanvasPart {};
