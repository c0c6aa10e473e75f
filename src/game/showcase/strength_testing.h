#pragma once
#include <cmath>
#include <cstdlib>
#include <string>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/showcase/hero_score.h"

/// What stands on a page, such as "12,345".
inline int NumberOf(std::string text) {
    std::erase(text, ',');
    return std::atoi(text.c_str());
}

inline int PercentMore(double before, double after) {
    return int(std::lround((after / before - 1) * 100));
}

/// How much stronger whoever leads has become since it was made: what every offer has to promise.
class StrengthSince {
public:
    int attack() const { return PercentMore(_attack, Now(eActorStatus::Attack)); }
    int hp() const { return PercentMore(_hp, Now(eActorStatus::MaxHp)); }
    HeroGrowth growth() const {
        return {Score(_attack, _hp), Score(Now(eActorStatus::Attack), Now(eActorStatus::MaxHp))};
    }

private:
    static HeroScore Score(float attack, float hp) {
        return {StatusBase::GetDisplayAttack(attack), StatusBase::GetDisplayMaxHp(hp)};
    }
    static float Now(eActorStatus kind) {
        return BattleInstanceManager::instance().playerActor->actorStatus->GetValue(kind);
    }

    float _attack = Now(eActorStatus::Attack), _hp = Now(eActorStatus::MaxHp);
};
