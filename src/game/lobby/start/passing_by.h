#pragma once
#include "engine/core/routine.h"

/// Until nothing lies over the Landing any more: one page may follow another.
Routine LandingIsQuiet();

/// Whoever passes the Landing on his way to the next road takes along what has gathered there, one thing each time. A
/// full chest and letters with Pearls need no touch. Once an evening, as soon as his Pearls are enough for somebody
/// new, he stands before the box that holds him. Then he goes on.
void PassBy(const Action& goOn);
