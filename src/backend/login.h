#pragma once
#include <cstdint>

#include "data/json.h"

class Call;
class Player;
struct Rulebook;

/// Writes a start or prepared state into an account: balances, records, characters and items, as the files in
/// `content`/backend/accounts describe them. What the state does not name stays as it is. "usedToday" lists records of
/// the day: what they stand for comes again tomorrow.
void ApplyAccountState(Player& player, const Rulebook& rules, const Json& state, std::int64_t now);

Json CharacterList(const Call& call);

/// Everything that the client reads at once after signing in, apart from how it signed in.
Json LoginReply(Call& call);

/// Balances and the recharge of energy, as login and inventory report them.
Json VirtualCurrency(Call& call);
Json RechargeTimes(Call& call);
Json Inventory(const Call& call);
/// The title data as texts; all of it when no keys are asked for.
Json TitleTexts(Call& call, const Json& keys);
