#pragma once
#include "engine/core/game_time.h"

/// Counts down the seconds that remain, by this frame. True once, when they are over; 0 means that nothing runs.
inline bool IsDue(float& remainTime) {
    if (remainTime <= 0) return false;
    remainTime -= Time::delta();
    if (remainTime > 0) return false;
    remainTime = 0;
    return true;
}
