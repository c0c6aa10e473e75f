/*
 * Shows a question and keeps the actions for its two answers. Each call of ShowCanvas that shows
 * it sets the texts and actions anew, so nothing of an earlier question stays. Both answers end in
 * Close; a tap beside the buttons and the back key count as a "No" unless the caller has ruled
 * otherwise.
 */
#include "game/basics/dialogs/yes_no_canvas.h"

#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void YesNoCanvas::Describe(Fields& fields) {
    using Y = YesNoCanvas;
    fields.Add<&Y::titleText, &Y::messageText, &Y::yesText, &Y::noText, &Y::yesFace, &Y::OnClickYesButton,
               &Y::OnClickNoButton, &Y::OnClickBackgroundNoButton, &Y::OnBackKey>();
}

void YesNoCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message, const std::string& yes,
                             Action yesAction, Action noAction, bool ignoreBackgroundNoButton) {
    object().SetActive(show);
    if (!show) return;
    SetLocalizedText(titleText, title);
    SetLocalizedText(messageText, message);
    SetLocalizedText(yesText, yes);
    // This and the two lines below restore the defaults, so a caller sets his own "No", a flat
    // button or `whenBack` after ShowCanvas, not before.
    SetLocalizedText(noText, GetString("SystemUI_No"));
    yesFace->flat = false;
    whenBack = {};
    _yesAction = std::move(yesAction);
    _noAction = std::move(noAction);
    _ignoreBackgroundNoButton = ignoreBackgroundNoButton;
}

void YesNoCanvas::OnClickYesButton() {
    // A copy, since the action may ask the next question, and ShowCanvas would then overwrite
    // `_yesAction` while it runs.
    Close(Action(_yesAction));
}

void YesNoCanvas::OnClickNoButton() {
    Close(Action(_noAction));
}

void YesNoCanvas::OnBackKey() {
    whenBack ? whenBack() : OnClickNoButton();
}

void YesNoCanvas::OnClickBackgroundNoButton() {
    if (!_ignoreBackgroundNoButton) OnClickNoButton();
}

void YesNoCanvas::Close(const Action& action) {
    // Hidden first: an action that shows the canvas again would otherwise be undone.
    object().SetActive(false);
    if (action) action();
}
