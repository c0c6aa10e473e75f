/*
 * Takes the toast's template from the prefab in CommonCanvasGroup.
 */
#include "game/shell/dialogs/toast_canvas.h"

#include "game/shell/dialogs/common_canvas_group.h"

Ref<SceneObject> ToastCanvas::Template() {
    return CommonCanvasGroup::instance().toastCanvasPrefab;
}
