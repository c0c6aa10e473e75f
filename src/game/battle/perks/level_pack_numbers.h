#pragma once
#include <string>
#include <vector>

struct LevelPackTableData;

/// The numbers in the text of a level pack that was taken so many times: the same for every hero.
std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level);
/// On the card that offers this level, so many steps above his. What rises stands out, behind what it is now:
/// "60 › 90%".
std::string DescribeOfferedLevelPack(const LevelPackTableData& row, int level, int steps = 1);
/// What it does when it was taken once.
std::string DescribeLevelPack(const LevelPackTableData& row);
