#pragma once
#include "engine/core/math.h"

/// The metal of a grade.
Color GetGradeTitleBarColor(int grade);
/// In which the name of a tool of that grade is written.
Color GetGradeDropObjectNameColor(int grade);
