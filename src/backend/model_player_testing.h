#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/json.h"

/// A plain model of an account: what a client believes after its own calls. Values are texts by name, such as "GO",
/// "user seal", "read lasBxDat", "stat nodClLv" or "Actor0201 pow".
struct ModelPlayer {
    struct Thing {
        std::string id;  ///< empty while the answer that named it got lost
        std::string kind;
        Json data = {};
    };
    std::map<std::string, std::string> values;
    std::vector<Thing> items;
    std::vector<Thing> heroes;
    std::int64_t now = 0;

    int Number(const std::string& name) const;
    void Set(const std::string& name, int number) { values[name] = std::to_string(number); }
    void Add(const std::string& name, int amount) { Set(name, Number(name) + amount); }
    bool Today(const std::string& name) const;
    void Stamp(const std::string& name);
    bool Owns(const std::string& actorId) const;
    int HighestLevel() const;  ///< of all heroes
    bool Wears(const Thing& item) const;

    /// Lets time pass: energy and legend keys grow, one unit after the other.
    void Wait(std::int64_t milliseconds);
    /// A balance that falls below its maximum starts to grow again.
    void StartRecharge();

    void Take(const Json& state);
    /// Names what is stored differently, or nothing. Learns the ids that were missing.
    std::string Compare(const Json& state);

private:
    std::map<std::string, std::int64_t> _next;
};
