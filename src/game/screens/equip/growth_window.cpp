/*
 * Opens a canvas at once or, if a warning is named, only after a yes.
 */
#include "game/screens/equip/growth_window.h"

#include "game/screens/shared/messages.h"
#include "game/shell/screens/ui_instance_manager.h"

void OpenGrowthWindow(const std::string& canvasAddress, const std::string& warningId, Action shown) {
    // Owns its address and callback, because the answer may come after this function has returned.
    const Action open = [canvasAddress, shown = std::move(shown)] {
        UIInstanceManager::instance().ShowCanvasAsync(canvasAddress, shown);
    };
    warningId.empty() ? open() : AskYesNo(warningId, open);
}
