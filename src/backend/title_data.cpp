/*
 * Turns a plan that repeats monthly into the dated entries of the current month. At rebuilds them
 * when the month changes: it copies the plan, replaces the shop lists with the result of Spread
 * and the mails with that of DateMails, and otherwise returns what it built before.
 */
#include "backend/title_data.h"

namespace {

constexpr int kDaysOfMonth = 31;
constexpr UtcDate kAlwaysFrom{2020, 1, 1};
constexpr UtcDate kAlwaysUntil{2099, 12, 31};

/// One entry for each day of each offer. The members keep the order of the plan, behind the day.
Json Spread(const Json& offers) {
    Json entries = Json::Array();
    for (const Json& offer : offers.elements()) {
        // Counts the days on which the offer appears, not the calendar days, so no element of a
        // list is skipped.
        int turn = 0;
        for (int day = 1; day <= kDaysOfMonth; ++day) {
            const auto& days = offer["days"].elements();
            if (!days.empty() && std::find(days.begin(), days.end(), Json(day)) == days.end()) continue;
            Json entry = Json::Object({{"dy", day}});
            // With three values and the days 5, 12, 19 and 26, the entries take elements 0, 1, 2
            // and 0 again. "days" itself is left out.
            for (const auto& [name, value] : offer.members())
                if (name != "days") entry[name] = value.empty() ? value : value[turn % static_cast<int>(value.size())];
            // Day 2 with "sl" 5 gives 31 * 2 + 5 = 67. Seeds stay distinct between days as long as
            // "sl" is from 0 to 30.
            if (offer.Has("sl") && !offer.Has("vl"))
                entry["vl"] = std::to_string(kDaysOfMonth * day + offer["sl"].ToInt());
            entries.Add(std::move(entry));
            ++turn;
        }
    }
    return entries;
}

void SetWindow(Json& entry, const UtcDate& first, const UtcDate& last) {
    entry["sy"] = first.year;
    entry["sm"] = first.month;
    entry["sd"] = first.day;
    entry["ey"] = last.year;
    entry["em"] = last.month;
    entry["ed"] = last.day;
}

Json DateMails(const Json& plan, const UtcDate& month) {
    Json mails = Json::Array();
    for (Json mail : plan.elements()) {
        if (mail.Has("sy")) {
            mails.Add(std::move(mail));
            continue;
        }
        if (const int day = mail["day"].ToInt()) {
            const std::int64_t first = UtcMidnight({month.year, month.month, day});
            // Adding days to a moment lets the window run past the end of the month: day 30 of
            // April, open for 3, ends on 3 May.
            SetWindow(mail, UtcDateOf(first), UtcDateOf(first + mail["open"].ToInt(1) * kDay));
            mail.Remove("day");
            mail.Remove("open");
        } else {
            SetWindow(mail, kAlwaysFrom, kAlwaysUntil);
        }
        mails.Add(std::move(mail));
    }
    return mails;
}

}  // namespace

const Json& TitleData::At(std::int64_t now) {
    const UtcDate today = UtcDateOf(now);
    // Year 0 at the start matches no real month, so the first call builds. A reference from an
    // earlier call shows the new entries after a rebuild.
    if (_month.year == today.year && _month.month == today.month) return _current;
    _month = today;
    _current = _plan;
    for (const char* shop : {"daShp", "daFre"})
        if (_plan.Has(shop)) _current[shop] = Spread(_plan[shop]);
    if (_plan.Has("mail")) _current["mail"] = DateMails(_plan["mail"], today);
    return _current;
}
