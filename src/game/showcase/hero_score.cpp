#include "game/showcase/hero_score.h"

#include <cmath>

#include "game/account/character_data.h"
#include "game/battle/actor_status.h"

namespace {

int PercentMore(float timesAsMuch) {
    return int(std::lround((timesAsMuch - 1) * 100));
}

}  // namespace

HeroScore HeroScore::Of(const CharacterData& hero) {
    HeroScore score;
    ActorStatus::GetDisplayValueOf(hero, score.attack, score.hp);
    return score;
}

int HeroScore::HitsHarder() const {
    return PercentMore(StatusBase::GrowAttack(1, attack));
}

int HeroScore::LastsLonger() const {
    return PercentMore(StatusBase::GrowMaxHp(1, hp));
}
