#pragma once
#include <string>

/// What somebody who has come this far can look forward to.
namespace ChapterGoal {

/// What opens behind the chapter; empty when he has it already.
std::string Of(int chapter);

}  // namespace ChapterGoal
