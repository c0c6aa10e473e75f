#pragma once
#include "data/json.h"

class Call;

/// The letters of this month as one account is sent them: what "rises" brings more to whoever has come further. He is
/// told so when he logs in, and it stays until the next time.
Json LettersFor(Call& call);

/// As he was told.
Json LettersOfToday(const Call& call);
int AmountOfLetter(const Call& call, const Json& letter);

/// The same for what lies in the shop for nothing each day.
Json FreeItemsFor(Call& call);
int AmountOfFreeItem(const Call& call, const Json& item);
