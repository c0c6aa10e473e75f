#include "game/state/components.h"

#include "engine/core/component_type.h"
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
    registry.Add<ClientSaveData>("ClientSaveData");
    registry.Add<CurrencyData>("CurrencyData");
    registry.Add<ExperienceData>("ExperienceData");
    registry.Add<MailData>("MailData");
    registry.Add<PlayFabApiManager>("PlayFabApiManager");
    registry.Add<PlayerData>("PlayerData");
    registry.Add<QuestData>("QuestData");
    registry.Add<RetrySendManager>("RetrySendManager");
    registry.Add<SupportData>("SupportData");
    registry.Add<WaitingNetworkCanvas>("WaitingNetworkCanvas");
}
