/*
 * Names margin as a field; GraphicList widens the clip by it.
 */
#include "engine/ui/canvas/clip_area.h"

#include "engine/core/fields.h"

void ClipArea::Describe(Fields& fields) {
    fields.Add<&ClipArea::margin>();
}
