/*
 * Describes the five events through which pointer calls are passed on.
 */
#include "engine/ui/widgets/drag_area.h"

#include "engine/core/fields.h"

void DragArea::Describe(Fields& fields) {
    fields.Add<&DragArea::down, &DragArea::up, &DragArea::beginDrag, &DragArea::drag, &DragArea::endDrag>();
}
