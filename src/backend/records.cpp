/*
 * Reads and writes the values of one owner and one kind as rows of the table record. Every
 * statement is bound to both, so the same key can exist under two kinds without conflict. Nothing
 * is cached: a read queries the database again, and numbers go through the text methods in both
 * directions.
 */
#include "backend/records.h"

#include "backend/database.h"
#include "data/number_text.h"

bool Records::Has(std::string_view key) const {
    return _database->Query("SELECT 1 FROM record WHERE owner=? AND kind=? AND key=?", _owner, int(_kind), key).Next();
}

std::string Records::Text(std::string_view key) const {
    auto rows =
        _database->Query("SELECT value FROM record WHERE owner=? AND kind=? AND key=?", _owner, int(_kind), key);
    return rows.Next() ? rows.Text(0) : std::string();
}

int Records::Number(std::string_view key, int fallback) const {
    // The parameter doubles as the result: a parsed number overwrites it, and otherwise the
    // caller's value is returned.
    ParseNumber(Text(key), fallback);
    return fallback;
}

std::vector<std::pair<std::string, std::string>> Records::All() const {
    std::vector<std::pair<std::string, std::string>> all;
    auto rows =
        _database->Query("SELECT key, value FROM record WHERE owner=? AND kind=? ORDER BY key", _owner, int(_kind));
    while (rows.Next()) all.emplace_back(rows.Text(0), rows.Text(1));
    return all;
}

// For a key that exists, excluded.value is the text the insert tried to write, so it replaces the
// old one.
void Records::Set(std::string_view key, std::string_view text) {
    _database->Run(
        "INSERT INTO record(owner, kind, key, value) VALUES(?, ?, ?, ?) "
        "ON CONFLICT DO UPDATE SET value=excluded.value",
        _owner, int(_kind), key, text);
}

void Records::Set(std::string_view key, int number) {
    Set(key, std::to_string(number));
}

void Records::Remove(std::string_view key) {
    _database->Run("DELETE FROM record WHERE owner=? AND kind=? AND key=?", _owner, int(_kind), key);
}
