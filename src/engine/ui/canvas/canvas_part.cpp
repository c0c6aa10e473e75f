/*
 * Touches the tree at both switches, so that GraphicList walks it again.
 */
#include "engine/ui/canvas/canvas_part.h"

#include "engine/core/scene_object.h"

void CanvasPart::OnEnabled() {
    object().TouchTree();
}

void CanvasPart::OnDisabled() {
    object().TouchTree();
}
