/*
 * Names both colours as fields; CanvasPicture multiplies them into tinted quads.
 */
#include "engine/ui/canvas/color_effects.h"

#include "engine/core/fields.h"

void Gradient::Describe(Fields& fields) {
    fields.Add<&Gradient::color1, &Gradient::color2>();
}
