#pragma once
#include <map>
#include <string>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

class PlayerActor;

/// Who strikes harder than on his last walk of this sitting is told so, and by what, where it can first be felt.
class GrowthSinceWalk final : public ProcessInstance<GrowthSinceWalk> {
public:
    void Tell(const PlayerActor& player);

private:
    struct Strength {
        int attack = 0, level = 0;
        float tools = 0;
    };

    static Strength Of(const PlayerActor& player);
    static std::string CauseOf(const Strength& last, const Strength& now);
    static Routine Shine(Ref<const PlayerActor> player);

    std::map<std::string, Strength> _last;  // by account and hero
};
