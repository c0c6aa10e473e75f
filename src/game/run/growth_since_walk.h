#pragma once
#include <map>
#include <string>
#include <utility>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/growth_promise.h"
#include "game/showcase/hero_score.h"

class PlayerActor;
struct CharacterData;

/// Who strikes harder than on his own last walk of this sitting shines where it can first be felt. When it is much, he
/// also reads what those who wait there feel of it, or the boss behind him.
class GrowthSinceWalk final : public ProcessInstance<GrowthSinceWalk> {
public:
    void Tell(const PlayerActor& player);
    /// Before he grows: his first walk of this sitting has nothing else to be compared with.
    void Remember(const CharacterData& hero) { Find(hero); }

private:
    struct Strength {
        FoeAhead::Hero hero;
        HeroScore score;
        bool hasWalked = false;
    };

    /// As on his last walk; as he is now when there was none.
    Strength& Find(const CharacterData& hero);
    static Strength Now(const CharacterData& hero);
    static Routine Shine(Ref<const PlayerActor> player);
    static std::string TellOnTheSpot(const Strength& last, const Strength& now, const FoeAhead::Hero& former);

    std::map<std::pair<std::string, std::string>, Strength> _last;  // by account and hero
    std::map<std::string, FoeAhead::Hero> _walkedLast;              // by account
};
