#pragma once
#include "data/json.h"

class Call;

/// The daily shop of this month as one account is shown it. Offers that the plan marks as "own" are chosen for him on
/// his first look of the day: practice for whoever can use it, then one hero to be met again, and tools that are better
/// than his. Where nothing is of use, the next offer planned for that place stands.
Json OffersFor(Call& call);

/// Today's offers as he has seen them.
Json OffersOfToday(const Call& call);
