#pragma once

/// How many times as hard whoever walks strikes now as on the first walk that was lost on the newest road; 1 if none
/// was.
float GrowthSinceFall();
/// As hard as whoever won the last new road, who may have been somebody else; 1 if nobody has.
float GrowthSinceVictory(float attack);
/// Whoever leads has just won one.
void RememberVictory();
