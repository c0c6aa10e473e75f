/*
 * Opens either text on request, and hides itself only when the consent request calls back. The
 * action given to `ShowCanvas` is kept until then.
 */
#include "game/account/terms_confirm_canvas.h"

#include "game/account/play_fab_api_manager.h"
#include "game/basics/screens/terms_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"

namespace {

void OpenTerms(bool terms) {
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
        // Hidden before the action runs, so that an action which shows this canvas again is not
        // undone.
        object().SetActive(false);
        // Runs a copy, since the action may replace `_okAction` through `ShowCanvas`.
        if (const Action action = _okAction) action();
    }));
}
