#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

class Fields;

/// Changes the colours of the graphics on its object.
class ColorEffect : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// From one colour at the upper edge to another at the lower one.
class Gradient final : public ColorEffect {
public:
    static void Describe(Fields& fields);

    Color color1, color2;
};

/// Without colours, as what cannot be afforded. Switched on and off with `SetEnabled`.
class Grayscale final : public ColorEffect {};
