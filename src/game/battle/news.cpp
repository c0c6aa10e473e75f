#include "game/account/account_news.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/components.h"
#include "game/battle/player_actor.h"

void HearNewsInBattle() {
    AccountNews::heroGrown.Add([](const std::string& actorId) {
        if (!BattleInstanceManager::Exists()) return;
        if (PlayerActor* actor = BattleInstanceManager::instance().GetCachedPlayerActor(actorId))
            actor->actorStatus->InitializeActorStatus();
    });
}
