#pragma once
#include <string>
#include <vector>

#include "backend/wallet.h"
#include "data/integrity.h"
#include "data/json.h"
#include "data/tables.h"

/// What the back end goes by. It never changes while the back end runs.
struct Rulebook {
    TableSet tables;    ///< its own copy: the client's may be tampered with
    IntegritySum sums;  ///< shared with the client
    RechargeRules recharge;
    Json offers;    ///< the plan that `TitleData` is made from
    Json accounts;  ///< by name: what an account of that name starts with; "new" is every player's start

    /// Reads `content`/tables, `content`/integrity.json and `content`/backend. What is wrong is added to `problems`.
    static Rulebook Load(const std::string& content, std::vector<std::string>& problems);
    /// Overrides constants as the offers say, and sets how currencies recharge. Energy takes its pace from the tables.
    void Apply(const Json& rechargeRules);
};
