#pragma once
#include <map>
#include <string>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/battle/foe_ahead.h"

class PlayerActor;

/// Who strikes harder than on his last walk of this sitting is told what comes of it, and by what, where it can first
/// be felt.
class GrowthSinceWalk final : public ProcessInstance<GrowthSinceWalk> {
public:
    void Tell(const PlayerActor& player);

private:
    struct Strength {
        FoeAhead::Hero hero;
        float tools = 0;
    };

    static std::string CauseOf(const Strength& last, const Strength& now);
    static Routine Shine(Ref<const PlayerActor> player);

    std::map<std::string, Strength> _last;  // by account and hero
};
