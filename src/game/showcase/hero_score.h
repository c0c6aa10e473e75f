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
    int HitsHarder() const { return more().HitsHarder(); }
    int LastsLonger() const { return more().LastsLonger(); }

    /// "340 › 470", after a word for it.
    std::string AttackStep() const;
    std::string HpStep() const;
    std::string TellAttack() const;
    std::string TellHp() const;
    /// What he has then, where there is room for one number: "Attack 470".
    std::string TellAttackThen() const;
    /// Where luck has a say.
    std::string TellAboutAttack() const;
    /// The attack, or his HP where only that grows.
    std::string TellMost() const;
    /// A line for each of the two that grows.
    std::string Tell() const;
};
