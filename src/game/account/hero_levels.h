#pragma once
#include <string>

struct CharacterData;
struct PowerLevelTableData;

/// Of the player's strongest hero.
int HighestHeroLevel();

/// What that level costs whoever is next to reach it.
int GoldForLevel(const PowerLevelTableData& level);

/// Only that keeps him from his next level.
bool LacksPractice(const CharacterData& hero);

/// It holds whoever walks back, so it matters. Before, nobody has to see it.
bool IsPracticeMissing();

/// What he still needs for so many more levels.
int PracticeNeeded(const CharacterData& hero, int levels);

/// What the Scales can give him: nobody gets more than the most practised hero has.
int PracticeOnScales(const CharacterData& hero);

/// The level for which so much practice is enough.
int GetReachablePowerLevel(int pp);

/// All the gold that the player has.
int Purse();

/// The levels that practice, breakthroughs and gold allow one after the other.
struct LevelsInReach {
    int last = 0;
    int price = 0;  ///< of them all

    static LevelsInReach Of(const CharacterData& hero, int gold = Purse());
    static LevelsInReach UpTo(const CharacterData& hero, int level, int gold = Purse());
    /// All that lead him to the best, whatever is in the purse.
    static LevelsInReach ToTheBest(const CharacterData& hero);
    /// As far on that way as the purse reaches, or the whole of it where that is not even one level.
    static LevelsInReach NextTowardsTheBest(const CharacterData& hero);
    /// For whoever walks next: all that keep the chosen chapter worth his while.
    static LevelsInReach BeforeWalk(const CharacterData& hero, int gold = Purse());
    /// What nobody wants to buy one by one: for whoever leads those before his walk, for the others as far as somebody
    /// has got.
    static LevelsInReach AtOnce(const CharacterData& hero, int gold = Purse());
};

/// What so much practice is good for, which a hero will get or has just got: the level that it opens. Where that is
/// none, or one far ahead of his gold, it is the number itself.
std::string TellPractice(const std::string& actorId, int amount, bool isBooked);
