#pragma once

struct CharacterData;

/// Attack and HP as the page of a hero shows them, to tell what he gains by anything.
struct HeroScore {
    int attack = 0;
    int hp = 0;

    /// If he had grown like that, with all that the account holds now.
    static HeroScore Of(const CharacterData& hero);
};

inline HeroScore operator-(const HeroScore& after, const HeroScore& before) {
    return {after.attack - before.attack, after.hp - before.hp};
}
