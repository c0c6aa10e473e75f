/*
 * Counts how many callers want the shared currency bar, and loads or hides its canvas as that
 * count leaves or reaches zero. Show changes the count before it does anything else, so that
 * OnEnabled, which may run only after the load, can read it and switch the bar off if nobody wants
 * it any more. Hiding plays the tween backwards, and a routine then switches the object off.
 */
#include "game/account/wallet/currency_small_info_canvas.h"

#include "engine/core/registration.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/screens/ui_instance_manager.h"

namespace {

/// How many want the bar, whether it has been loaded or not.
struct CurrencyBarUsers final : SceneService<CurrencyBarUsers> {
    int count = 0;
};

}  // namespace

void CurrencySmallInfoCanvas::Describe(Fields& fields) {
    fields.Add<&CurrencySmallInfoCanvas::currencySmallInfo, &CurrencySmallInfoCanvas::moveTweenAnimation>();
}

void CurrencySmallInfoCanvas::Show(bool show) {
    if (Scene::ending()) return;
    int& users = CurrencyBarUsers::instance().count;
    // Held at zero, since a surplus release would otherwise leave -1, and the next request would
    // reach 0 instead of 1 and load nothing.
    users = std::max(users + (show ? 1 : -1), 0);
    if (show && users == 1) {
        if (IsShow()) instance().object().SetActive(false);  // it was on its way out
        UIInstanceManager::instance().ShowCanvasAsync("CurrencySmallInfoCanvas");
    } else if (!show && users == 0 && IsShow()) {
        instance().HideWithTween();
    }
}

bool CurrencySmallInfoCanvas::IsShow() {
    return IsShown();
}

void CurrencySmallInfoCanvas::RefreshInfo() {
    if (IsShow()) instance().currencySmallInfo->RefreshInfo();
}

void CurrencySmallInfoCanvas::OnEnabled() {
    // All may have let go while it was being loaded.
    if (CurrencyBarUsers::instance().count == 0) object().SetActive(false);
}

void CurrencySmallInfoCanvas::HideWithTween() {
    moveTweenAnimation->PlayBackwards();
    Run(SwitchOff(this));
}

Routine CurrencySmallInfoCanvas::SwitchOff(Ref<CurrencySmallInfoCanvas> self) {
    // The object must stay active for the length of the tween, or the way out would not be seen.
    co_await RealSeconds(self->moveTweenAnimation->duration);
    self->object().SetActive(false);
}
