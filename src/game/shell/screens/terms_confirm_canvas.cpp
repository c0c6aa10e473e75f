/*
 * Opens the terms or the policy for reading and, on OK, requests the confirmation. The dialog
 * closes in the callback of that request and not on the click itself.
 */
#include "game/shell/screens/terms_confirm_canvas.h"

#include "game/shell/screens/terms_canvas.h"
#include "game/shell/screens/ui_instance_manager.h"
#include "game/state/play_fab_api_manager.h"

namespace {

void OpenTerms(bool terms) {
    // RefreshInfo waits for the callback because the canvas is shown asynchronously and its
    // instance is needed.
    UIInstanceManager::instance().ShowCanvasAsync("TermsCanvas",
                                                  [=] { TermsCanvas::instance().RefreshInfo(terms, false); });
}

}  // namespace

void TermsConfirmCanvas::Describe(Fields& fields) {
    using T = TermsConfirmCanvas;
    fields.Add<&T::OnClickTermsTextButton, &T::OnClickPolicyTextButton, &T::OnClickOkButton>();
}

void TermsConfirmCanvas::OnClickTermsTextButton() {
    OpenTerms(true);
}

void TermsConfirmCanvas::OnClickPolicyTextButton() {
    OpenTerms(false);
}

void TermsConfirmCanvas::OnClickOkButton() {
    PlayFabApiManager::instance().RequestConfirmTerms(Bind([this] {
        object().SetActive(false);
        // Called after hiding, from a copy, so the action may set a new _okAction while it runs.
        if (const Action action = _okAction) action();
    }));
}
