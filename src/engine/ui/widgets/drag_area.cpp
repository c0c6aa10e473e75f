#include "engine/ui/widgets/drag_area.h"

#include "engine/core/fields.h"

void DragArea::Describe(Fields& fields) {
    fields("down", &DragArea::down)("up", &DragArea::up)("beginDrag", &DragArea::beginDrag);
    fields("drag", &DragArea::drag)("endDrag", &DragArea::endDrag);
}
