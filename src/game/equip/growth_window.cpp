/*
 * Opens a confirm window by its address, at once if warningId is empty, otherwise as the action
 * handed to a yes-or-no question.
 */
#include "game/equip/growth_window.h"

#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"

void OpenGrowthWindow(const std::string& canvasAddress, const std::string& warningId, Action shown) {
    // Holds its own copies, because the answer may come after the caller's strings are gone.
    const Action open = [canvasAddress, shown = std::move(shown)] {
        UIInstanceManager::instance().ShowCanvasAsync(canvasAddress, shown);
    };
    warningId.empty() ? open() : AskYesNo("EquipUI_MaterialForEnhance", warningId, "SystemUI_GoOn", open);
}
