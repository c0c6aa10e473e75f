#pragma once

struct CharacterData;

/// The strength of a hero, or what he gains by anything, in points that mean the same share more however strong he is:
/// what several things add can be summed. It is rounded only when it is told, and told in percent alone.
struct HeroScore {
    float attack = 0;
    float hp = 0;

    /// If he had grown like that, with all that the account holds now.
    static HeroScore Of(const CharacterData& hero);

    bool operator==(const HeroScore&) const = default;

    // Of a gain, in percent: so much more the numbers on his page grow, and his strikes and what he bears with them.
    int HitsHarder() const;
    int LastsLonger() const;

    HeroScore operator+(const HeroScore& more) const { return {attack + more.attack, hp + more.hp}; }
    HeroScore operator-(const HeroScore& before) const { return {attack - before.attack, hp - before.hp}; }
};
