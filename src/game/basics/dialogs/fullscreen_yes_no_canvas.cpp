#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "engine/ui/widgets/text.h"

#include "engine/animation/animator.h"
#include "game/basics/text/text_extension.h"

void FullscreenYesNoCanvas::Describe(Fields& fields) {
    using F = FullscreenYesNoCanvas;
    fields.Add<&F::animator, &F::titleText, &F::messageText, &F::OnClickYesButton, &F::OnClickNoButton>();
}

void FullscreenYesNoCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                       Action yesAction, Action noAction) {
    object().SetActive(false);  // it may still be on its way out
    if (!show) return;
    object().SetActive(true);
    SetLocalizedText(titleText, title);
    SetLocalizedText(messageText, message);
    _yesAction = std::move(yesAction);
    _noAction = std::move(noAction);
}

bool FullscreenYesNoCanvas::IsShow() {
    return IsShown();
}

void FullscreenYesNoCanvas::OnClickYesButton() {
    if (const Action action = _yesAction) action();
}

void FullscreenYesNoCanvas::OnClickNoButton() {
    animator->PlayState("Modal Dialog Out");
    _yesAction = {};  // a quick finger answers only once
    if (const Action action = std::exchange(_noAction, {})) action();
}
