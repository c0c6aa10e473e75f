/*
 * Keeps a client's picture of an account and checks it against a stored state. Take fills the
 * model, callers then change its values and let time pass with Wait, and Compare reports where the
 * stored state differs. Both sides go through Flatten, so names and number formats agree and plain
 * text comparison is enough. StartRecharge and Wait share `_next`, which holds the moment of the
 * next unit for each balance that is growing.
 */
#include "backend/model_player_testing.h"

#include <algorithm>

#include "data/number_text.h"
#include "data/utc_time.h"

namespace {

// One unit is added every `seconds` until the balance reaches `max`; growth never lifts it beyond
// that.
struct Recharge {
    const char* code;
    int max;
    int seconds;
};
// From 0, "EN" is full after 30 * 240 s = 2 hours, and "LE" after 30 * 6 hours = 7.5 days.
constexpr Recharge kRecharges[] = {{"EN", 30, 240}, {"LE", 30, 21600}};

// The prefixes keep equal names from different groups apart; balances go without one, and a hero's
// statistics follow the actor id.
std::map<std::string, std::string> Flatten(const Json& state) {
    std::map<std::string, std::string> values;
    for (const auto& [code, amount] : state["UserVirtualCurrency"].members()) values[code] = amount.Dump();
    for (const Json& statistic : state["PlayerStatistics"].elements())
        values["stat " + statistic["StatisticName"].ToText()] = statistic["Value"].Dump();
    for (const auto& [key, record] : state["UserData"].members()) values["user " + key] = record["Value"].ToText();
    for (const auto& [key, record] : state["UserReadOnlyData"].members())
        values["read " + key] = record["Value"].ToText();
    for (const Json& character : state["CharacterList"].elements()) {
        const std::string& actorId = character["CharacterName"].ToText();
        // Hero statistics are read from an object under the actor id at the top of the state.
        // LoginReply does not supply it, so the caller has to put it there for these values to be
        // compared.
        for (const auto& [name, value] : state[actorId]["CharacterStatistics"].members())
            values[actorId + " " + name] = value.Dump();
    }
    return values;
}

// Compares by position, so both lists must have the same order. Only the first mismatch is told.
std::string CompareThings(std::vector<ModelPlayer::Thing>& things, const Json& list, const char* id, const char* kind) {
    if (things.size() != list.size()) return "another number of things";
    for (std::size_t i = 0; i < things.size(); ++i) {
        ModelPlayer::Thing& thing = things[i];
        // A missing id is taken over from the stored thing at the same place; kind and data must
        // still match.
        if (thing.id.empty()) thing.id = list[i][id].ToText();
        if (thing.id != list[i][id].ToText() || thing.kind != list[i][kind].ToText() ||
            !(thing.data == list[i]["CustomData"]))
            return thing.kind + " " + thing.data.Dump() + " is stored as " + list[i].Dump();
    }
    return {};
}

}  // namespace

int ModelPlayer::Number(const std::string& name) const {
    int number = 0;
    if (const auto found = values.find(name); found != values.end()) ParseNumber(found->second, number);
    return number;
}

bool ModelPlayer::Today(const std::string& name) const {
    const auto found = values.find("read " + name);
    return found != values.end() && found->second.substr(0, 10) == UtcText(now).substr(0, 10);
}

void ModelPlayer::Stamp(const std::string& name) {
    values["read " + name] = UtcText(now);
}

// Starts at 1, so a model without heroes counts as level 1.
int ModelPlayer::HighestLevel() const {
    int highest = 1;
    for (const Thing& hero : heroes) highest = std::max(highest, Number(hero.kind + " pow"));
    return highest;
}

bool ModelPlayer::Owns(const std::string& actorId) const {
    return std::any_of(heroes.begin(), heroes.end(), [&](const Thing& hero) { return hero.kind == actorId; });
}

// Empty slots are passed over; otherwise an item whose id is not known yet would count as worn in
// each of them.
bool ModelPlayer::Wears(const Thing& item) const {
    for (const auto& [name, value] : values)
        if (name.starts_with("user eqPo") && !value.empty() && value == item.id) return true;
    return false;
}

// A timer that is already running is kept, so spending again does not delay the next unit. When
// "EN" drops from 30 to 25 the next unit is due in 240 s; spending more after 100 s leaves 140 s
// to go.
void ModelPlayer::StartRecharge() {
    for (const Recharge& recharge : kRecharges)
        if (Number(recharge.code) >= recharge.max)
            _next.erase(recharge.code);
        else if (!_next.contains(recharge.code))
            _next[recharge.code] = now + recharge.seconds * kSecond;
}

void ModelPlayer::Wait(std::int64_t milliseconds) {
    now += milliseconds;
    for (const Recharge& recharge : kRecharges)
        while (_next.contains(recharge.code) && _next[recharge.code] <= now) {
            Add(recharge.code, 1);
            // Counts on from the due moment, not from `now`, so leftover time is kept. With "EN"
            // at 28, a unit due in 240 s and a wait of 600 s, units come at 240 s and 480 s; then
            // 30 is reached and the timer is erased, which ends the loop.
            _next[recharge.code] += recharge.seconds * kSecond;
            if (Number(recharge.code) >= recharge.max) _next.erase(recharge.code);
        }
}

// Meant for a fresh model with `now` already set: items and heroes are appended to the lists, and
// the timers of balances below their maximum start a full interval from `now`.
void ModelPlayer::Take(const Json& state) {
    values = Flatten(state);
    for (const Json& item : state["UserInventory"].elements())
        items.push_back({item["ItemInstanceId"].ToText(), item["ItemId"].ToText(), item["CustomData"]});
    for (const Json& hero : state["CharacterList"].elements())
        heroes.push_back({hero["CharacterId"].ToText(), hero["CharacterName"].ToText()});
    StartRecharge();
}

// The first pass finds values that differ or that the model lacks, the second those that only the
// model has. Apart from missing ids, the model stays unchanged.
std::string ModelPlayer::Compare(const Json& state) {
    const std::map<std::string, std::string> stored = Flatten(state);
    std::string differences;
    for (const auto& [name, value] : stored)
        if (const auto mine = values.find(name); mine == values.end() || mine->second != value)
            differences +=
                name + " is stored as " + value + ", not " + (mine == values.end() ? "-" : mine->second) + "\n";
    for (const auto& [name, value] : values)
        if (!stored.contains(name)) differences += name + " is not stored, but should be " + value + "\n";
    differences += CompareThings(heroes, state["CharacterList"], "CharacterId", "CharacterName");
    differences += CompareThings(items, state["UserInventory"], "ItemInstanceId", "ItemId");
    return differences;
}
