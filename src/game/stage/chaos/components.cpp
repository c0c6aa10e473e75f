/*
 * Registers the chaos components and has open screens react when the free purify lapses. The
 * listener captures nothing and looks up the instances each time, so it depends on no screen that
 * existed when it was added.
 */
#include "game/stage/chaos/components.h"

#include "engine/core/registration.h"
#include "game/stage/chaos/chaos_purifier.h"
#include "game/stage/chaos/chaos_purifier_confirm_canvas.h"
#include "game/stage/chaos/full_chaos_select_canvas.h"
#include "game/state/account_news.h"

void AddChaosComponents(ComponentRegistry& registry) {
    constexpr int kAfterCamera = 40;  // as all callouts
    registry.Add<ChaosPurifier>();
    registry.Add<ChaosPurifierConfirmCanvas>();
    registry.Add<ChaosPurifierIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<FullChaosSelectCanvas>();
    AccountNews::freePurifyLapsed.Add([] {
        // The price that it shows is that of yesterday.
        if (ChaosPurifierConfirmCanvas::IsShown()) ChaosPurifierConfirmCanvas::instance().object().SetActive(false);
        // Asked separately from the canvas above, as either may be shown without the other.
        if (ChaosPurifier::IsShown()) ChaosPurifier::instance().RefreshAlarmObject();
    });
}
