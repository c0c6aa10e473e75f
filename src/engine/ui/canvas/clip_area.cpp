#include "engine/ui/canvas/clip_area.h"

#include "engine/core/scene_object.h"

void ClipArea::OnEnabled() {
    object().TouchTree();
}

void ClipArea::OnDisabled() {
    object().TouchTree();
}
