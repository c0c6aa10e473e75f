#pragma once
#include <string>

/// What somebody who has come this far can look forward to.
namespace ChapterGoal {

/// What opens behind the chapter, or has just been opened by the lamps that he lit; empty when he has it already.
std::string Of(int chapter, int lampsLit = 0);

}  // namespace ChapterGoal
