/*
 * Puts the account part's components into the registry, one Add for each type, whether it holds
 * data, sends requests or draws a canvas or button. The function keeps nothing itself and makes no
 * instance here; what the registry does with a type is up to its Add. Every type in the list has
 * its own header among the includes.
 */
#include "game/account/components.h"

#include "engine/core/registration.h"
#include "game/account/auth_manager.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/experience_data.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/retry_send_manager.h"
#include "game/account/support_data.h"
#include "game/account/terms_confirm_canvas.h"
#include "game/account/time_space_data.h"
#include "game/account/tutorial_link_account_canvas.h"
#include "game/account/waiting_network_canvas.h"
#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/price_button.h"

// A new component needs its header above and a line here. The list is kept in alphabetical order,
// which makes a type that is absent or added twice easy to spot.
void AddAccountComponents(ComponentRegistry& registry) {
    registry.Add<AuthManager>();
    registry.Add<ClientSaveData>();
    registry.Add<ConfirmSpendCanvas>();
    registry.Add<CurrencyData>();
    registry.Add<CurrencySmallInfo>();
    registry.Add<CurrencySmallInfoCanvas>();
    registry.Add<EventManager>();
    registry.Add<ExperienceData>();
    registry.Add<MailData>();
    registry.Add<PlayFabApiManager>();
    registry.Add<PlayerData>();
    registry.Add<PriceButton>();
    registry.Add<QuestData>();
    registry.Add<RetrySendManager>();
    registry.Add<SupportData>();
    registry.Add<TermsConfirmCanvas>();
    registry.Add<TimeSpaceData>();
    registry.Add<TutorialLinkAccountCanvas>();
    registry.Add<WaitingNetworkCanvas>();
}
