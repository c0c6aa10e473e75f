/*
 * Names the fields that graphics share and looks up their area. Without a Rect, area() refers to a
 * static default, which outlives the call.
 */
#include "engine/ui/canvas/graphic.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/render/material/material.h"
#include "engine/ui/layout/rect.h"

void Graphic::Describe(Fields& fields) {
    fields.Add<&Graphic::color, &Graphic::touchTarget, &Graphic::material>();
}

const Area& Graphic::area() const {
    static const Area s_none;
    const Rect* rect = Rect::Around(object());
    return rect ? rect->area() : s_none;
}
