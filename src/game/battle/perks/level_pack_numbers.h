#pragma once
#include <string>
#include <vector>

struct LevelPackTableData;

/// The numbers in the text of a level pack that this hero has taken so many times. What flies by itself is told in his
/// own hits, as foes fall by them: "3 hits". A parameter names the effect that strikes: "PerkFish", "PerkFish*5" for so
/// many of them together; "PerkLight/0.6" strikes each 0.6 s and becomes the seconds in which it does as much as a hit.
std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId);
/// On the card that offers this level. What rises from level to level stands out, behind what it is now: "1 › 2 hits".
std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId);
/// What it does when it was taken once, for those that strike only as he does.
std::string DescribeLevelPack(const LevelPackTableData& row);
