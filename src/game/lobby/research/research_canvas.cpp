/*
 * Opens the Almanac's screen and shows its introduction when one is reserved. A level above zero
 * clears the reservation first, so ShowReserved sees the cleared flag, and the event is completed
 * only when ShowReserved returns true.
 */
#include "game/lobby/research/research_canvas.h"

#include "engine/core/scene_object.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/event_info_canvas.h"

void ResearchCanvas::Describe(Fields& fields) {
    StageScreen::Describe(fields);
    fields.Add<&ResearchCanvas::currencySmallInfo, &ResearchCanvas::inputLockObject>();
}

void ResearchCanvas::OnStart() {
    EventManager& events = EventManager::instance();
    if (PlayerData::instance().researchLevel > 0) events.reservedOpenResearchEvent = false;  // he knows what it is for
    if (EventInfoCanvas::ShowReserved(events.reservedOpenResearchEvent, "GameUI_Research"))
        events.CompleteServerEvent(EventManager::research);
}
