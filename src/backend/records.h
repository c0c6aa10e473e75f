#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Database;

/// Named texts that belong to one owner: balances, statistics, user data. Whole numbers are kept in decimal.
class Records final {
public:
    /// Stored: values keep their meaning for ever.
    enum class eKind {
        Balance = 1,
        Statistic = 2,
        UserData = 3,
        ReadOnlyData = 4,
        CharacterStatistic = 5,
        Private = 6
    };

    Records(Database& database, eKind kind, std::int64_t owner) : _database(&database), _kind(kind), _owner(owner) {}

    bool Has(std::string_view key) const;
    /// Empty when there is none.
    std::string Text(std::string_view key) const;
    /// The fallback when there is none or when it is no whole number.
    int Number(std::string_view key, int fallback = 0) const;
    std::vector<std::pair<std::string, std::string>> All() const;

    void Set(std::string_view key, std::string_view text);
    void Set(std::string_view key, int number);
    void Add(std::string_view key, int amount) { Set(key, Number(key) + amount); }
    void Remove(std::string_view key);

private:
    Database* _database;
    eKind _kind;
    std::int64_t _owner;
};
