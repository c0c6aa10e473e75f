/*
 * Makes the player's data models, the client of the back end, the retry manager and the waiting
 * canvas known to the registry that is passed in. Each has one Add, and none asks for a place in
 * the late order.
 */
#include "game/state/components.h"

#include "engine/core/registration.h"
#include "game/state/client_save_data.h"
#include "game/state/currency_data.h"
#include "game/state/experience_data.h"
#include "game/state/mail_data.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/player_data.h"
#include "game/state/quest_data.h"
#include "game/state/retry_send_manager.h"
#include "game/state/support_data.h"
#include "game/state/waiting_network_canvas.h"

void AddStateComponents(ComponentRegistry& registry) {
    registry.Add<ClientSaveData>();
    registry.Add<CurrencyData>();
    registry.Add<ExperienceData>();
    registry.Add<MailData>();
    registry.Add<PlayFabApiManager>();
    registry.Add<PlayerData>();
    registry.Add<QuestData>();
    registry.Add<RetrySendManager>();
    registry.Add<SupportData>();
    registry.Add<WaitingNetworkCanvas>();
}
