/*
 * Goes from an object up to the outermost one and refuses input at the first enabled group that is
 * not interactable; disabled groups are passed over.
 */
#include "engine/ui/canvas/canvas_group.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void CanvasGroup::Describe(Fields& fields) {
    fields.Add<&CanvasGroup::alpha, &CanvasGroup::interactable, &CanvasGroup::blocksTouches>();
}

bool CanvasGroup::LetsInput(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->parent())
        if (const auto* group = at->Get<CanvasGroup>(); group && group->enabled() && !group->interactable) return false;
    return true;
}
