#pragma once

struct CharacterData;

/// Attack and HP as the page of a hero shows them, or what he gains there by anything: what is promised is what he
/// sees.
struct HeroScore {
    int attack = 0;
    int hp = 0;

    /// If he had grown like that, with all that the account holds now.
    static HeroScore Of(const CharacterData& hero);

    // Of a gain, in percent: however high the numbers stand, so much more it does in a fight.
    int HitsHarder() const;
    int LastsLonger() const;

    HeroScore operator+(const HeroScore& more) const { return {attack + more.attack, hp + more.hp}; }
    HeroScore operator-(const HeroScore& before) const { return {attack - before.attack, hp - before.hp}; }
};
