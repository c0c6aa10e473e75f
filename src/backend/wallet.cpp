#include "backend/wallet.h"

#include <algorithm>
#include <limits>

#include "backend/player.h"
#include "backend/refusal.h"
#include "data/utc_time.h"

/// Adds the units that are due and answers the moment of the next one, 0 when the currency is full.
std::int64_t Wallet::Settle(std::string_view code, const RechargeRule& rule) {
    const std::string nextKey = std::string(code) + "Next";
    const std::int64_t period = rule.seconds * kSecond;
    int amount = _player.balances.Number(code);
    if (amount >= rule.max || period <= 0) {
        _player.hidden.Remove(nextKey);
        return 0;
    }
    std::int64_t next = 0;
    if (!ParseUtc(_player.hidden.Text(nextKey), next) || next > _now + period)
        next = _now + period;  // starts now; or the clock was set back, which must not stop it for months
    else if (next > _now)
        return next;

    const std::int64_t due = next > _now ? 0 : 1 + (_now - next) / period;
    amount += static_cast<int>(std::min<std::int64_t>(due, rule.max - amount));
    next += due * period;
    if (due > 0) _player.balances.Set(code, amount);
    if (amount == rule.max) {
        _player.hidden.Remove(nextKey);
        return 0;
    }
    _player.hidden.Set(nextKey, UtcText(next));
    return next;
}

std::int64_t Wallet::NextUnit(std::string_view code) {
    const auto rule = _rules.find(code);
    return rule == _rules.end() ? 0 : Settle(code, rule->second);
}

int Wallet::Amount(std::string_view code) {
    NextUnit(code);
    return _player.balances.Number(code);
}

void Wallet::Add(std::string_view code, std::int64_t amount) {
    if (amount == 0) return;
    const std::int64_t sum = Amount(code) + amount;
    _player.balances.Set(code, static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max())));
    NextUnit(code);  // a balance that has just dropped below its maximum starts to recharge
}

void Wallet::Pay(std::string_view code, std::int64_t amount) {
    if (amount == 0) return;
    Require(amount > 0 && Amount(code) >= amount, "the balance is short");
    Add(code, -amount);
}
