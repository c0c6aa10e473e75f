#pragma once

/// So few lamps and levels were missing that he can light them as strong as he is.
bool IsNearlyWon(int chapter, int lampsLit);

/// Up to which level he had better walk in the fog, which lies there until then. 0: he is strong enough for the chapter
/// behind it, and stronger than when he fell there, or has nearly won it and may try once more as he is.
int LevelForChallenge();
