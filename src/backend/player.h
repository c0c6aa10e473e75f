#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/records.h"
#include "data/json.h"

class Database;

/// An owned character. Its statistics are what the client reads at login.
struct Character {
    std::string id;
    std::string actorId;
    Records statistics;
};

/// An owned piece of equipment with everything that was rolled for it, a map of texts.
struct Item {
    std::string id;
    std::string equipId;
    Json data = Json::Object();

    int Number(const char* key) const;
};

/// What is stored of one player, read and written inside the running transaction.
class Player final {
public:
    Player(Database& database, std::int64_t account);

    Records balances;
    Records statistics;
    Records userData;
    Records readOnlyData;
    Records hidden;  ///< never leaves the back end: open runs and the like

    std::int64_t account() const { return _account; }
    std::string id() const;

    /// In the order in which they joined.
    std::vector<Character> Characters() const;
    std::optional<Character> FindCharacter(const std::string& id) const;
    std::optional<Character> FindCharacterByActor(const std::string& actorId) const;
    /// An owned character stays as it is.
    Character GiveCharacter(const std::string& actorId);

    /// In the order in which they were received.
    std::vector<Item> Items() const;
    std::optional<Item> FindItem(const std::string& id) const;
    int ItemCount() const;
    Item AddItem(const std::string& equipId, const Json& data);
    void StoreItem(const Item& item);
    void RemoveItem(const std::string& id);

    /// Leaves an account with nothing.
    void Clear();

private:
    Character MakeCharacter(std::int64_t key, std::string actorId) const;

    Database* _database;
    std::int64_t _account;
};
