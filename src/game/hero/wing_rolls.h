#pragma once
#include <array>

/// A look other than that one, by the weights of the tables. 0 when there is none.
int GetWingLookId(int exceptLookId);

/// One to four powers, each with a grade. 0: without that power.
std::array<int, 4> GetWingPowerId();
