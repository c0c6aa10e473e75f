/*
 * Ties two account events to the battle: a grown hero has his battle status set up anew, and
 * rewarded experience is told in a toast.
 */
#include "game/account/account_news.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/components.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/player_actor.h"

void HearNewsInBattle() {
    AccountNews::heroGrown.Add([](const std::string& actorId) {
        if (!BattleInstanceManager::Exists()) return;
        // The one who grew need not be in this battle, and then there is nothing to refresh.
        if (PlayerActor* actor = BattleInstanceManager::instance().GetCachedPlayerActor(actorId))
            actor->actorStatus->InitializeActorStatus();
    });
    // While he is still tried out it would lie on him.
    AccountNews::experienceRewarded.Add([](const std::string& stringId) {
        // The battle toast takes the finished text, the general one the string id.
        if (BattleInstanceManager::Exists() && BattleInstanceManager::instance().experienceActor)
            BattleToastCanvas::instance().ShowToast(GetString(stringId), 2.5f);
        else
            ShowToast(stringId);
    });
}
