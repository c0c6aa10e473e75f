/*
 * Shows one message with one button and runs the caller's action after closing. An order passed to
 * `ShowCanvas` lasts until the dialog is switched off.
 */
#include "game/basics/dialogs/ok_canvas.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"

#include "engine/ui/canvas/canvas.h"
#include "game/basics/text/text_extension.h"

void OkCanvas::Describe(Fields& fields) {
    fields.Add<&OkCanvas::titleText, &OkCanvas::messageText, &OkCanvas::OnClickOkButton,
               &OkCanvas::OnClickBackgroundButton>();
}

void OkCanvas::OnCreated() {
    _canvas = Get<Canvas>();
    // Read once, before any caller can have changed it.
    _defaultSortOrder = _canvas->sortOrder();
}

void OkCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message, Action okAction,
                          int overrideSortOrder, bool ignoreBackgroundButton) {
    // Hiding it here does not run the action.
    object().SetActive(show);
    if (!show) return;
    SetLocalizedText(titleText, title);
    SetLocalizedText(messageText, message);
    _okAction = std::move(okAction);
    if (overrideSortOrder != -1) _canvas->SetSortOrder(overrideSortOrder);
    _ignoreBackgroundButton = ignoreBackgroundButton;
}

void OkCanvas::OnClickOkButton() {
    // Has to come first: `OnDisabled` resets the order, and would undo the one that the action
    // sets when it shows the dialog again.
    object().SetActive(false);
    // It may show this dialog again.
    if (const Action action = std::exchange(_okAction, {})) action();
}

void OkCanvas::OnClickBackgroundButton() {
    if (!_ignoreBackgroundButton) OnClickOkButton();
}

void OkCanvas::OnDisabled() {
    _canvas->SetSortOrder(_defaultSortOrder);
}
