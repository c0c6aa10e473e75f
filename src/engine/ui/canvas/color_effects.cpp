#include "engine/ui/canvas/color_effects.h"

#include "engine/core/fields.h"

void Gradient::Describe(Fields& fields) {
    fields("color1", &Gradient::color1)("color2", &Gradient::color2);
}
