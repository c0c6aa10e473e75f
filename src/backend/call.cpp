/*
 * Gives the server functions checked access to a request, the tables and the daily allowances.
 * Arguments are read by key and a bad one throws, so a handler can use what it gets without
 * testing it again. The moment is fixed when the call is made and every day comparison uses it, so
 * a call cannot fall into two days.
 */
#include "backend/call.h"

#include <fmt/format.h>

#include "backend/rulebook.h"
#include "data/utc_time.h"

Call::Call(const Rulebook& rules, const Json& title, Player& player, const Json& arguments, std::int64_t now)
    : rules(rules),
      tables(rules.tables),
      title(title),
      player(player),
      wallet(player, rules.recharge, now),
      arguments(arguments),
      now(now) {}

int Call::Whole(const char* key, int least, int most) const {
    const Json& value = arguments[key];
    if (!value.IsInteger()) throw Refusal(fmt::format("{} is no whole number", key));
    // The range is tested in 64 bits before the value is narrowed, so a huge number is refused and
    // does not wrap into the range.
    if (value.ToInt64() < least || value.ToInt64() > most)
        throw Refusal(fmt::format("{} is {}, not within {} and {}", key, value.ToInt64(), least, most));
    return value.ToInt();
}

const std::string& Call::Text(const char* key, std::size_t longest) const {
    const Json& value = arguments[key];
    if (!value.IsText() || value.ToText().size() > longest) throw Refusal(fmt::format("{} is no short text", key));
    return value.ToText();
}

const Json& Call::List(const char* key, std::size_t longest) const {
    const Json& value = arguments[key];
    if (!value.IsArray()) throw Refusal(fmt::format("{} is no list", key));
    if (value.size() > longest)
        throw Refusal(fmt::format("{} has {} entries, not up to {}", key, value.size(), longest));
    return value;
}

void Call::RequireSameDay() const {
    // A request without a Day passes. Only the day of the month is compared.
    Require(!arguments.Has("Day") || Whole("Day") == UtcDateOf(now).day, "the day has turned");
}

void Call::RequireSum(const char* key, const std::string& summed) const {
    Require(Text(key) == rules.sums.Of(summed), "the integrity sum differs");
}

int Call::Constant(const char* id) const {
    return tables.GetGlobalConstantInt(id);
}

Character Call::Hero() const {
    auto hero = player.FindCharacter(Text("ChrId"));
    Require(hero.has_value(), "no such character");
    return *hero;
}

bool Call::UsedToday(std::string_view key) const {
    // A record that cannot be read as a time, as before the first use, counts as not used today.
    std::int64_t last = 0;
    return ParseUtc(player.readOnlyData.Text(key), last) && UtcDateOf(last) == UtcDateOf(now);
}

void Call::Stamp(std::string_view key) {
    player.readOnlyData.Set(key, UtcText(now));
    // The date goes only into an answer that already has this member; for other functions the
    // record alone is written.
    if (answer.Has("date")) answer["date"] = UtcText(now);
}

void Call::UseToday(std::string_view key) {
    // The check has to come first, because stamping makes the allowance count as used.
    Require(!UsedToday(key), "used today already");
    Stamp(key);
}
