#include "engine/ui/canvas/color_effects.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void ColorEffect::OnEnabled() {
    object().TouchTree();
}

void ColorEffect::OnDisabled() {
    object().TouchTree();
}

void Gradient::Describe(Fields& fields) {
    fields("color1", &Gradient::color1)("color2", &Gradient::color2);
}
