#pragma once
#include <map>
#include <string>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/battle/foe_ahead.h"

class PlayerActor;
struct CharacterData;

/// Who strikes harder than on his last walk of this sitting is told what comes of it, and by what, where it can first
/// be felt.
class GrowthSinceWalk final : public ProcessInstance<GrowthSinceWalk> {
public:
    void Tell(const PlayerActor& player);
    /// Before he grows: his first walk of this sitting has nothing else to be compared with.
    void Remember(const CharacterData& hero) { Find(hero); }

private:
    struct Strength {
        FoeAhead::Hero hero;
        float tools = 0;
    };

    /// As he was on his last walk; as he is now when there was none.
    Strength& Find(const CharacterData& hero);
    static Strength Now(const CharacterData& hero);
    static std::string CauseOf(const Strength& last, const Strength& now);
    static Routine Shine(Ref<const PlayerActor> player);

    std::map<std::string, Strength> _last;  // by account and hero
};
