#pragma once

/// So few lamps and levels were missing that he can light them as strong as he is.
bool IsNearlyWon(int chapter, int lampsLit);

/// One walk through it lifts the fog, won or lost: nobody is sent away to grow.
bool IsFogWalked();

/// The level that lifts the fog at once. 0: nothing keeps him from the chapter behind it. It has stayed long enough, or
/// he is strong for the chapter and stronger than when he fell there, or has nearly won it and may try once more as he
/// is. On Open Water there is nothing behind it.
int LevelForChallenge();

/// With which most win a road, for a leader who lacks more than one level for it: nobody feels a single one. Else 0.
int LevelToTell(int chapter);

/// Where he can earn that by walking: the road before one that is too hard, if it still pays whoever leads. Else 0.
int EasierRoadThan(int chapter);
