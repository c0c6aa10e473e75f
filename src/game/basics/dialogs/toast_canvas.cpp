#include "game/basics/dialogs/toast_canvas.h"

#include "game/basics/dialogs/common_canvas_group.h"

Ref<SceneObject> ToastCanvas::Template() {
    return CommonCanvasGroup::instance().toastCanvasPrefab;
}
