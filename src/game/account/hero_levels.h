#pragma once
#include <string>

struct CharacterData;

/// Of the player's strongest hero.
int HighestHeroLevel();

/// The level for which so much practice is enough.
int GetReachablePowerLevel(int pp);
/// Whether practice and gold are there for it.
bool CanGrowTo(int level, const CharacterData& hero);

/// What so much practice is good for, which a hero will get or has just got: the level that it opens. Whoever is still
/// far from his next one sees how much it is.
std::string TellPractice(const std::string& actorId, int amount, bool isBooked);
