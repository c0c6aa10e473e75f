#pragma once
#include <string>
#include <vector>

struct LevelPackTableData;

/// The numbers in the text of a level pack that was taken so many times: the same for every hero.
std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level);
/// The share among them, which says at a glance how much it brings: "60%"; empty where it has none.
std::string ShareOfLevelPack(const std::string& levelPackId, int level);
/// On the card that offers this level, so many steps above his. What rises stands out, behind what it is now:
/// "60 › 90%". Where no number does, it becomes twice as strong, and the card says so.
std::string DescribeOfferedLevelPack(const LevelPackTableData& row, int level, int steps = 1);
/// What it does when it was taken once.
std::string DescribeLevelPack(const LevelPackTableData& row);
