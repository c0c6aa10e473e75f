#include "game/showcase/hero_score.h"

#include "game/account/character_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

HeroScore HeroScore::Of(const CharacterData& hero) {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor* model = battle.GetCachedPlayerActor(hero.actorId);
    if (!model) model = battle.playerActor.Get();
    if (!model) return {};
    float attack = 0, hp = 0;
    model->actorStatus->GetDisplayValueOf(hero, attack, hp);
    return {StatusBase::Round(attack), StatusBase::Round(hp)};
}
