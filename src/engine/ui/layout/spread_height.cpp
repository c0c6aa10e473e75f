/*
 * Switches a Rect between two heights, depending on whether its canvas is spread.
 */
#include "engine/ui/layout/spread_height.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"

void SpreadHeight::Describe(Fields& fields) {
    fields.Add<&SpreadHeight::height>();
}

void SpreadHeight::Arrange() {
    Rect& rect = Need<Rect>();
    const Canvas* canvas = object().GetInParents<Canvas>();
    // Read once, before this method first sets a height; 0 means not read yet.
    if (_usual == 0) _usual = rect.height();
    const float wanted = canvas && canvas->isSpread() ? height : _usual;
    if (rect.height() != wanted) rect.SetHeight(wanted);
}
