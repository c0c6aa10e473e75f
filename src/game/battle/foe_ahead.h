#pragma once
#include <optional>
#include <string>

struct CharacterData;
struct MonsterTableData;
struct StageTableData;

/// What growth comes to on the very next walk, whose maps are planned: how many hits fell somebody small who waits
/// there. With the help that lost tries bring, without skills and luck.
struct FoeAhead {
    enum eCount { AnyFewer, Remarkable, AtOnce };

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
        /// What a plain blow at that lamp takes of his HP.
        float LosesToBlow(const StageTableData& lamp) const;
        /// So many of them, one after the other, until he falls.
        int HitsToBear(const StageTableData& lamp) const;
        /// His reach on Open Water.
        int LampsBeyond(const StageTableData& lamp) const;
    };
    struct Hits {
        int before = 0, after = 0;
    };
    struct BeatenBoss {
        std::string name;
        Hits toFell;
    };

    std::string monsterId;
    int lamp = 0;
    Hits toFell;

    bool FallsSooner() const { return toFell.after < toFell.before; }
    /// Remarkable is at once, or after half as many: "4 hits, not 5" is not felt.
    bool Is(eCount count) const;
    std::string name() const;
    /// The player has won a fight against his kind. Nobody else is spoken of.
    bool IsKnown() const;
    /// "Each Kettlecrab took 3 hits. Now one."
    std::string TellFall() const;

    /// At the first lamp where it can be counted, as the parts of his gauge. None where nobody falls so.
    static std::optional<FoeAhead> Find(const Hero& before, const Hero& after, eCount count = AnyFewer);
    /// Somebody who took several hits of the former hero where an earlier road first led to him, waits at this lamp as
    /// well, and falls in one.
    static std::optional<FoeAhead> FindReturning(const Hero& former, const Hero& now, const StageTableData& lamp);
    /// The name of somebody who waits there, small or large, and falls in one hit of his; empty for none.
    static std::string FindWhoFallsAtOnce(const Hero& hero, const StageTableData& lamp);
    /// Whom the player has beaten at the end of his last road, with so many hits as he needed. None where he wouldn't
    /// feel it, nor where hardly any are left: that would say that there is nothing to fear ahead.
    static std::optional<BeatenBoss> FindLastBoss(const Hero& before, const Hero& after);
    /// "Mother Net took 31 hits. Now 24.", or "Captain Pitch will fall sooner" as long as that one stands in his way.
    static std::string TellBoss(const Hero& before, const Hero& after);
    /// "You can take 2 more hits", where that boss waits. Empty where it can't be counted.
    static std::string TellStandBeforeNextBoss(const Hero& before, const Hero& after);
    /// How many more blows he bears there, when they grow about as much as his HP; else 0. Hard blows are softened, so
    /// that twice the HP may bring one more: that would belittle what he has bought. The count itself shrinks from road
    /// to road, however much he grows.
    static int FindMoreToBear(const Hero& before, const Hero& after, const StageTableData& lamp);
    /// The same at the last lamp of the planned walk where it can be counted.
    static std::string TellStand(const Hero& before, const Hero& after);
};
