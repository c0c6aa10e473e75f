/*
 * Shows the notice for some time; hiding does nothing where none exists yet.
 */
#include "game/basics/dialogs/maintenance_canvas.h"

void MaintenanceCanvas::Show(bool show, const std::string& text, float remainTime, float maxAlpha) {
    if (show)
        instance().ShowCanvas(text, remainTime, maxAlpha);
    else if (Exists())
        instance().object().SetActive(false);
}
