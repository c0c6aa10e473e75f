#include "game/basics/dialogs/maintenance_canvas.h"

#include "game/basics/dialogs/common_canvas_group.h"

Ref<SceneObject> MaintenanceCanvas::Template() {
    return CommonCanvasGroup::instance().maintenanceCanvasPrefab;
}

void MaintenanceCanvas::Show(bool show, const std::string& text, float remainTime, float maxAlpha) {
    if (show)
        instance().ShowCanvas(text, remainTime, maxAlpha);
    else if (Exists())
        instance().object().SetActive(false);
}
