#pragma once
#include <optional>
#include <string>

struct CharacterData;
struct MonsterTableData;
struct StageTableData;

/// What growth comes to in the next fights: how many hits fell somebody small who waits there.
struct FoeAhead {
    struct Hero {
        std::string actorId;
        int level = 1;
        float attack = 0;
        float maxHp = 0;

        /// If he had grown like that, with all that the account holds now.
        static Hero Of(const CharacterData& grown);
        /// With what his page shows.
        static Hero Rated(const CharacterData& hero, float attackRating, float hpRating = 0);

        /// Somebody who waits at that lamp, without skills and luck.
        int HitsToFell(const MonsterTableData& foe, const StageTableData& lamp) const;
        /// Plain blows at that lamp, one after the other, until he falls.
        int HitsToBear(const StageTableData& lamp) const;
    };
    struct Hits {
        int before = 0, after = 0;
    };

    std::string monsterId;
    Hits toFell;

    bool FallsSooner() const { return toFell.after < toFell.before; }
    std::string name() const;
    /// "Kettlecrab: 2 hits, not 3"
    std::string TellFall() const;

    /// On the road that is walked next, at the first lamp where the growth can be counted; where that takes too many
    /// hits, on the hardest road before it. None where nobody small waits.
    static std::optional<FoeAhead> Find(const Hero& before, const Hero& after);
    /// "Marrit lasts 9 hits, not 7", on the road that is walked next: at its last lamp where that can be counted.
    static std::string TellStand(const Hero& before, const Hero& after);
};
