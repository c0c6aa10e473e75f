/*
 * Passes the button press on to `AuthManager` and hides the canvas in the callback, so it stays
 * open until then.
 */
#include "game/account/tutorial_link_account_canvas.h"

#include "game/account/auth_manager.h"

void TutorialLinkAccountCanvas::Describe(Fields& fields) {
    fields.Add<&TutorialLinkAccountCanvas::buttonObject, &TutorialLinkAccountCanvas::OnClickLinkAccountButton>();
}

void TutorialLinkAccountCanvas::OnClickLinkAccountButton() {
    AuthManager::instance().LinkGoogleAccount(Bind([this] { object().SetActive(false); }));
}
