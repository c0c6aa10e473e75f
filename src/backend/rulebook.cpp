/*
 * Builds the back end's rules from a content folder. Load gathers tables, sums, starting accounts
 * and offers, and calls Apply last because that needs both the tables and the offers.
 */
#include "backend/rulebook.h"

#include <fmt/format.h>

#include "data/file.h"

Rulebook Rulebook::Load(const std::string& content, std::vector<std::string>& problems) {
    const std::filesystem::path folder = std::filesystem::path(content) / "backend";
    Rulebook rules;
    rules.tables = LoadTables(content + "/tables", problems);
    rules.sums.Load(content + "/integrity.json", problems);
    // With an error code a missing folder does not throw: the loop has no entries, and the check
    // for "new" reports it.
    std::error_code noFolder;
    for (const auto& file : std::filesystem::directory_iterator(folder / "accounts", noFolder))
        rules.accounts[file.path().stem().string()] = ReadJson(file.path(), problems);
    if (!rules.accounts.Has("new")) problems.push_back(fmt::format("{}: no accounts/new.json", folder.string()));
    rules.offers = ReadJson(folder / "offers.json", problems);
    rules.Apply(ReadJson(folder / "recharge.json", problems));
    return rules;
}

void Rulebook::Apply(const Json& rechargeRules) {
    // Overrides go first, so that the default recharge pace read below already includes them.
    for (const auto& [id, value] : offers["int"].members()) tables.OverrideGlobalConstantInt(id, value.ToInt());
    for (const auto& [code, rule] : rechargeRules.members())
        recharge[code] = {rule["max"].ToInt(),
                          rule["seconds"].ToInt(tables.GetGlobalConstantInt("TimeSecToGetOneEnergy"))};
}
