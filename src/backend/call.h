#pragma once
#include <climits>
#include <cstdint>
#include <string>
#include <string_view>

#include "backend/player.h"
#include "backend/refusal.h"
#include "backend/wallet.h"
#include "data/json.h"
#include "data/record_names.h"

struct Rulebook;
struct TableSet;

/// One named server function being carried out: who asks, with which arguments, at which moment, and what all rules
/// are written with. Whatever breaks a rule throws a `Refusal`, and nothing of the call is kept.
class Call final {
public:
    Call(const Rulebook& rules, const Json& title, Player& player, const Json& arguments, std::int64_t now);

    const Rulebook& rules;
    const TableSet& tables;
    const Json& title;  ///< what everybody is offered this month
    Player& player;
    Wallet wallet;
    const Json& arguments;
    const std::int64_t now;
    /// What the client gets. A function changes the members that it has something to say in.
    Json answer;

    // Arguments. A wrong type, a number out of range or a text that is too long is refused.
    int Whole(const char* key, int least = 0, int most = INT_MAX) const;
    bool Flag(const char* key) const { return Whole(key, 0, 1) == 1; }
    const std::string& Text(const char* key, std::size_t longest = 200) const;
    const Json& List(const char* key, std::size_t longest = 300) const;
    /// A device names the day of the month for which it asks, where the day decides. Else it would book something else.
    void RequireSameDay() const;
    /// The integrity sum over that text, made with the secrets that both sides share.
    void RequireSum(const char* key, const std::string& summed) const;

    int Constant(const char* id) const;
    int HighestChapter() const { return player.statistics.Number(Record::kHighestPlayChapter); }
    /// For what an account has from a chapter on, one of `OpenContents`.
    void RequireOpen(int fromChapter) const { Require(HighestChapter() >= fromChapter, "it is not open yet"); }
    Character Hero() const;

    // Daily allowances: the date of the last use is kept, and it counts for that UTC day.
    bool UsedToday(std::string_view key) const;
    void Stamp(std::string_view key);
    void UseToday(std::string_view key);
};
