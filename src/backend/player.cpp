/*
 * Maps one account onto rows of the character, item and record tables. Row keys go out as texts
 * made by IdText and come back through KeyOf, and the queries on characters and items also name
 * the account, so an id that belongs to another player finds no row. Characters and items are
 * handed out as copies of their rows: a changed item reaches the table only through StoreItem,
 * while statistics are written through the character's Records.
 */
#include "backend/player.h"

#include <charconv>
#include <cstdio>

#include "backend/database.h"
#include "data/number_text.h"
#include "data/record_names.h"

namespace {

// Ids on the wire: a letter for the kind and eight digits, so that one kind never passes for another.
constexpr char kAccount = 'P';
constexpr char kCharacter = 'C';
constexpr char kItem = 'I';

// Hexadecimal in capitals, padded with zeros: key 26 of a character becomes C0000001A. Keys beyond
// eight digits just grow longer; sixteen digits, the letter and the final zero still fit into the
// 24 bytes.
std::string IdText(char kind, std::int64_t key) {
    char text[24];
    std::snprintf(text, sizeof text, "%c%08llX", kind, static_cast<unsigned long long>(key));
    return text;
}

/// 0, which no row has, when the text is no id of that kind.
std::int64_t KeyOf(char kind, const std::string& id) {
    std::int64_t key = 0;
    if (id.size() < 2 || id[0] != kind) return 0;
    const auto [end, error] = std::from_chars(id.data() + 1, id.data() + id.size(), key, 16);
    // Parsing alone would accept C1A, C0000001a or C0000001AZ as 26. Writing the key again and
    // comparing leaves exactly one valid spelling for each row.
    return error == std::errc() && IdText(kind, key) == id ? key : 0;
}

Item ReadItem(const Database::Rows& row) {
    return {IdText(kItem, row.Number(0)), row.Text(1), Json::ParseOrNull(row.Text(2))};
}

}  // namespace

int Item::Number(const char* key) const {
    int number = 0;
    ParseNumber(data[key].ToText(), number);
    return number;
}

Player::Player(Database& database, std::int64_t account)
    : balances(database, Records::eKind::Balance, account),
      statistics(database, Records::eKind::Statistic, account),
      userData(database, Records::eKind::UserData, account),
      readOnlyData(database, Records::eKind::ReadOnlyData, account),
      hidden(database, Records::eKind::Private, account),
      _database(&database),
      _account(account) {}

std::string Player::id() const {
    return IdText(kAccount, _account);
}

// The owner of these statistics is the key of the character's row, not the account. Only the kind
// keeps them apart from account records with the same number.
Character Player::MakeCharacter(std::int64_t key, std::string actorId) const {
    return {IdText(kCharacter, key), std::move(actorId), Records(*_database, Records::eKind::CharacterStatistic, key)};
}

std::vector<Character> Player::Characters() const {
    std::vector<Character> all;
    auto rows = _database->Query("SELECT id, actor FROM character WHERE account=? ORDER BY id", _account);
    while (rows.Next()) all.push_back(MakeCharacter(rows.Number(0), rows.Text(1)));
    return all;
}

std::optional<Character> Player::FindCharacter(const std::string& id) const {
    // A malformed id becomes key 0, so the query simply finds nothing and needs no check of its
    // own.
    const std::int64_t key = KeyOf(kCharacter, id);
    auto rows = _database->Query("SELECT actor FROM character WHERE id=? AND account=?", key, _account);
    if (!rows.Next()) return {};
    return MakeCharacter(key, rows.Text(0));
}

std::optional<Character> Player::FindCharacterByActor(const std::string& actorId) const {
    auto rows = _database->Query("SELECT id FROM character WHERE account=? AND actor=?", _account, actorId);
    if (!rows.Next()) return {};
    return MakeCharacter(rows.Number(0), actorId);
}

Character Player::GiveCharacter(const std::string& actorId) {
    // This lookup keeps it to one row for each actor, which FindCharacterByActor relies on when it
    // reads just the first row.
    if (auto owned = FindCharacterByActor(actorId)) return *owned;
    const auto key = _database->Insert("INSERT INTO character(account, actor) VALUES(?, ?)", _account, actorId);
    Character character = MakeCharacter(key, actorId);
    character.statistics.Set(Record::kPowerLevel,
                             1);  // without any statistic the client takes the character for not owned
    return character;
}

std::vector<Item> Player::Items() const {
    std::vector<Item> all;
    auto rows = _database->Query("SELECT id, equip, data FROM item WHERE account=? ORDER BY id", _account);
    while (rows.Next()) all.push_back(ReadItem(rows));
    return all;
}

std::optional<Item> Player::FindItem(const std::string& id) const {
    auto rows =
        _database->Query("SELECT id, equip, data FROM item WHERE id=? AND account=?", KeyOf(kItem, id), _account);
    if (!rows.Next()) return {};
    return ReadItem(rows);
}

int Player::ItemCount() const {
    auto rows = _database->Query("SELECT count(*) FROM item WHERE account=?", _account);
    return rows.Next() ? static_cast<int>(rows.Number(0)) : 0;
}

Item Player::AddItem(const std::string& equipId, const Json& data) {
    const auto key =
        _database->Insert("INSERT INTO item(account, equip, data) VALUES(?, ?, ?)", _account, equipId, data.Dump());
    return {IdText(kItem, key), equipId, data};
}

// Only the rolled data is written; a changed equipId in the item would not be stored.
void Player::StoreItem(const Item& item) {
    _database->Run("UPDATE item SET data=? WHERE id=? AND account=?", item.data.Dump(), KeyOf(kItem, item.id),
                   _account);
}

void Player::RemoveItem(const std::string& id) {
    _database->Run("DELETE FROM item WHERE id=? AND account=?", KeyOf(kItem, id), _account);
}

void Player::Clear() {
    constexpr int ofCharacter = static_cast<int>(Records::eKind::CharacterStatistic);
    // Must run before the characters are deleted, since the subquery finds the owners through
    // their rows.
    _database->Run("DELETE FROM record WHERE kind=? AND owner IN (SELECT id FROM character WHERE account=?)",
                   ofCharacter, _account);
    // Excluding the kind matters because owner numbers overlap: for account 5, a bare owner=5
    // would also delete the statistics of character 5, who may belong to somebody else.
    _database->Run("DELETE FROM record WHERE kind<>? AND owner=?", ofCharacter, _account);
    _database->Run("DELETE FROM character WHERE account=?", _account);
    _database->Run("DELETE FROM item WHERE account=?", _account);
}
