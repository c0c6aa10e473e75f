#pragma once
#include <string>

struct CharacterData;

/// The strength of a hero, or what he gains by anything, in the points that all pages show. They mean the same share
/// more however strong he is: what several things add can be summed, and numbers stay short for years.
struct HeroScore {
    float attack = 0;
    float hp = 0;

    /// If he had grown like that, with all that the account holds now.
    static HeroScore Of(const CharacterData& hero);

    bool operator==(const HeroScore&) const = default;

    // As his page shows them.
    std::string AttackText() const;
    std::string HpText() const;

    // Of a gain, in percent: to weigh one against another.
    int HitsHarder() const;
    int LastsLonger() const;

    HeroScore operator+(const HeroScore& more) const { return {attack + more.attack, hp + more.hp}; }
    HeroScore operator-(const HeroScore& before) const { return {attack - before.attack, hp - before.hp}; }
};

/// What anything makes of a hero: "Attack 340 › 470". Levels, tools, Mastery, practice and pages all say it so,
/// wherever they are won or bought: from all that he has to all that he gets then, which is what his page shows.
struct HeroGrowth {
    HeroScore before, after;

    static HeroGrowth Of(const CharacterData& now, const CharacterData& then);

    HeroScore more() const { return after - before; }
    bool IsAny() const { return more().attack > 0 || more().hp > 0; }
    int HitsHarder() const { return more().HitsHarder(); }
    int LastsLonger() const { return more().LastsLonger(); }

    /// "340 › 470", after a word for it.
    std::string AttackStep() const;
    std::string HpStep() const;
    std::string TellAttack() const;
    std::string TellHp() const;
    /// The attack, or his HP where only that grows.
    std::string TellMost() const;
    /// What it comes to in a fight, in the same words everywhere: "Hits 48% harder". A point means ever more damage,
    /// but nobody can tell that from "3,726 › 3,774".
    std::string TellAttackInFight() const;
    std::string TellHpInFight() const;
    /// Where luck has a say.
    std::string TellAboutAttackInFight() const;
    /// The same of what `TellMost` tells.
    std::string TellMostInFight() const;
    /// All three, a line for each.
    std::string Tell() const;
};
