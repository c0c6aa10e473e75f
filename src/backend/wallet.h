#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

class Player;

/// A currency that grows by one unit at a time until it reaches its maximum. It may stand above it.
struct RechargeRule {
    int max = 0;
    int seconds = 0;  ///< for one unit
};
using RechargeRules = std::map<std::string, RechargeRule, std::less<>>;

/// A player's balances at one moment, with what has recharged until then.
class Wallet final {
public:
    Wallet(Player& player, const RechargeRules& rules, std::int64_t now) : _player(player), _rules(rules), _now(now) {}

    int Amount(std::string_view code);
    /// Stays at the largest whole number that the client can hold.
    void Add(std::string_view code, std::int64_t amount);
    /// Refuses the call when the balance is short.
    void Pay(std::string_view code, std::int64_t amount);
    /// The moment of the next unit; 0 when the balance is not below its maximum.
    std::int64_t NextUnit(std::string_view code);

private:
    std::int64_t Settle(std::string_view code, const RechargeRule& rule);

    Player& _player;
    const RechargeRules& _rules;
    std::int64_t _now;
};
