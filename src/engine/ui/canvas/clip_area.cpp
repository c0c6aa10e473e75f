#include "engine/ui/canvas/clip_area.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void ClipArea::Describe(Fields& fields) {
    fields("margin", &ClipArea::margin);
}

void ClipArea::OnEnabled() {
    object().TouchTree();
}

void ClipArea::OnDisabled() {
    object().TouchTree();
}
