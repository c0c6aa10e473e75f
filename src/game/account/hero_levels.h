#pragma once
#include <string>

struct CharacterData;

/// Of the player's strongest hero.
int HighestHeroLevel();

/// The level for which so much practice is enough.
int GetReachablePowerLevel(int pp);
/// Whether practice and gold are there for it.
bool CanGrowTo(int level, const CharacterData& hero);

/// What so much practice is good for, which a hero will get or has just got: the level that it opens. Where that is
/// none, or one far ahead of his gold, it is the number itself.
std::string TellPractice(const std::string& actorId, int amount, bool isBooked);
