/*
 * Keeps the link between accounts and identities in the table sign_in and reads it in both
 * directions. Creating an account links nothing, so a caller passes the new id on to Link.
 */
#include "backend/sign_in.h"

#include "backend/database.h"

std::int64_t SignIns::Find(eKind kind, const std::string& identity) const {
    auto rows = _database.Query("SELECT account FROM sign_in WHERE kind=? AND identity=?", int(kind), identity);
    return rows.Next() ? rows.Number(0) : 0;
}

std::string SignIns::IdentityOf(std::int64_t account, eKind kind) const {
    auto rows = _database.Query("SELECT identity FROM sign_in WHERE account=? AND kind=?", account, int(kind));
    return rows.Next() ? rows.Text(0) : std::string();
}

std::int64_t SignIns::CreateAccount() const {
    return _database.Insert("INSERT INTO account DEFAULT VALUES");
}

void SignIns::Link(std::int64_t account, eKind kind, const std::string& identity) const {
    // Clears the account's former identity, whose text may differ from the new one; the replace
    // below deals with a row that clashes on a unique key.
    Unlink(account, kind);
    _database.Run("INSERT OR REPLACE INTO sign_in(kind, identity, account) VALUES(?, ?, ?)", int(kind), identity,
                  account);
}

void SignIns::Unlink(std::int64_t account, eKind kind) const {
    _database.Run("DELETE FROM sign_in WHERE account=? AND kind=?", account, int(kind));
}
