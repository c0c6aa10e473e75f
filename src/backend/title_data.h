#pragma once
#include <cstdint>

#include "data/json.h"
#include "data/utc_time.h"

/// What everybody is offered: the daily shop, free items, mails, login events. The plan repeats every month.
///
/// A plan has the members of the title data. Its entries may say less than the client reads:
/// - "daShp" and "daFre" hold offers for many days at once: "days" lists the days of the month (none means every day),
///   and where a value is a list of its own, the days take its elements in turn. An offer without "vl" gets a seed of
///   its own for each day. "own" ones are chosen for each account, "guest" ones sell steps of a hero whom he has
///   (own_shelf.h).
/// - A mail's "day" is the day of the month on which it starts to be delivered, for "open" days. Without it the mail is
///   always open.
/// - A mail or free item that "rises" brings as much more for each chapter beyond the harbour (own_letters.h).
class TitleData final {
public:
    explicit TitleData(Json plan) : _plan(std::move(plan)) {}

    /// The entries as the client reads them, in the month of that moment.
    const Json& At(std::int64_t now);

private:
    Json _plan;
    Json _current;
    UtcDate _month{0, 0, 1};
};
