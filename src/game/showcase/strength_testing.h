#pragma once
#include <cmath>
#include <cstdlib>
#include <string>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

/// What a number on a page stands for: "1.23M", "12,345".
inline double NumberOf(std::string text) {
    std::erase(text, ',');
    char* unit = nullptr;
    const double number = std::strtod(text.c_str(), &unit);
    const auto steps = std::string(" KMBT").find(unit[0]);
    return *unit && steps != std::string::npos ? number * std::pow(1000, double(steps)) : number;
}

inline int PercentMore(double before, double after) {
    return int(std::lround((after / before - 1) * 100));
}

/// How much stronger whoever leads has become since it was made, in percent: what every offer has to promise.
class StrengthSince {
public:
    int attack() const { return PercentMore(_attack, Now(eActorStatus::Attack)); }
    int hp() const { return PercentMore(_hp, Now(eActorStatus::MaxHp)); }

private:
    static float Now(eActorStatus kind) {
        return BattleInstanceManager::instance().playerActor->actorStatus->GetValue(kind);
    }

    float _attack = Now(eActorStatus::Attack), _hp = Now(eActorStatus::MaxHp);
};
