#pragma once
#include <string>
#include <vector>

struct LevelPackTableData;

/// The numbers in the text of a level pack that was taken so many times, the same for every hero. Of a strike that
/// comes with it, how much damage it does: 100% is the hero's attack, or the hit that it comes with.
std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level);
/// On the card that offers this level. What rises from level to level stands out, behind what it is now: "40 › 80%".
std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level);
/// What it does when it was taken once.
std::string DescribeLevelPack(const LevelPackTableData& row);
