#pragma once
#include <string_view>
#include <vector>

/// Where a line may end: for each letter, whether a new line may begin with it. Thai is cut by dictionary, Chinese and
/// Japanese between letters but never before closing marks, Korean at its spaces.
std::vector<bool> FindLineBreaks(std::u32string_view letters);
