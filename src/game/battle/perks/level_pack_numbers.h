#pragma once
#include <string>
#include <vector>

/// The numbers in the text of a level pack that was taken so many times, as this hero measures them: of a strike that
/// comes with it, how many of his plain hits it is worth.
std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId);
/// On the card that offers this level. They stand out, and those of the level that he has stand before them: "40 › 80%"
/// is what gets better.
std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId);
