#include "game/showcase/hero_score.h"

#include "game/account/character_data.h"
#include "game/battle/actor_status.h"

HeroScore HeroScore::Of(const CharacterData& hero) {
    float attack = 0, hp = 0;
    ActorStatus::GetDisplayValueOf(hero, attack, hp);
    return {StatusBase::Round(attack), StatusBase::Round(hp)};
}
