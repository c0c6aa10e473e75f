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

/// What anything makes of a hero as he is now: "Attack +48%". Levels, tools, Mastery, practice and pages all say it so,
/// wherever they are won or bought. Never beside the points, which mean ever more: 48% and "340 › 388" would seem to
/// disagree.
struct HeroGrowth {
    static constexpr int kFelt = 5;  ///< percent of his attack

    HeroScore before, after;

    static HeroGrowth Of(const CharacterData& now, const CharacterData& then);
    static HeroGrowth ByNextLevel(const CharacterData& hero);

    HeroScore more() const { return after - before; }
    bool IsAny() const { return more().attack > 0 || more().hp > 0; }
    int HitsHarder() const { return more().HitsHarder(); }
    int LastsLonger() const { return more().LastsLonger(); }
    /// Nobody celebrates less: it is given without a word.
    bool IsFelt() const { return HitsHarder() >= kFelt; }

    std::string TellAttack() const;
    /// Where luck has a say.
    std::string TellAboutAttack() const;
    std::string TellHp() const;
    /// Where he lives by the Almanac, levels add none for a while: that is said, too.
    std::string TellHpOfLevel() const;
    /// Of both the one to tell: his HP where only that grows, or where the words beside it speak of what he survives.
    bool IsAttackMost(bool speaksOfHp = false) const;
    std::string TellMost(bool speaksOfHp = false) const;
    /// Both, a line for each.
    std::string Tell() const;
};
