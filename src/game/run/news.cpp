/*
 * Connects news of the scene and the account with what a run shows: the sign at the gate pillar,
 * the energy gauge and the purifier's confirmation. Handlers that refresh or hide one of these
 * first ask whether it exists or is shown, since news can come without it.
 */
#include "game/run/components.h"

#include "game/account/account_news.h"
#include "game/basics/scene_news.h"
#include "game/run/chaos/chaos_purifier_confirm_canvas.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/gate_pillar.h"

void HearNewsInRun() {
    SceneNews::postStruck.Add([](int teamId, double since) { GatePillar::instance().OnStruck(teamId, since); });
    AccountNews::accountChanged.Add([] { GatePillar::KeepWhoWalks(0); });
    // Takes any arguments and ignores them, so that one handler fits all three kinds of news
    // below.
    const auto refreshSign = [](auto&&...) {
        if (GatePillar::Exists()) GatePillar::instance().RefreshIndicator();
    };
    AccountNews::heroesChanged.Add(refreshSign);
    AccountNews::autoEquipped.Add(refreshSign);
    SceneNews::loftEntered.Add(refreshSign);
    AccountNews::energyChanged.Add([] {
        if (EnergyGaugeCanvas::Exists()) EnergyGaugeCanvas::instance().RefreshEnergy();
    });
    AccountNews::freePurifyLapsed.Add([] {
        // The price that it shows is that of yesterday.
        if (ChaosPurifierConfirmCanvas::IsShown()) ChaosPurifierConfirmCanvas::instance().object().SetActive(false);
    });

    SceneNews::boxShown.Add([](bool shown) {
        if (GatePillar::Exists()) GatePillar::instance().HideIndicatorCanvas(shown);
    });
}
