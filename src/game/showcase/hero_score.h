#pragma once

struct CharacterData;

/// What a hero gains by anything, in percent: the one unit in which players read it.
struct HeroGain {
    int attack = 0;
    int hp = 0;
};

/// Attack and HP as the page of a hero shows them.
struct HeroScore {
    int attack = 0;
    int hp = 0;

    /// If he had grown like that, with all that the account holds now.
    static HeroScore Of(const CharacterData& hero);
};

HeroGain operator-(const HeroScore& after, const HeroScore& before);
