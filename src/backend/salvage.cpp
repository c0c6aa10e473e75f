/*
 * Rescues rows from a damaged database, table by table. CopyReadable hands Copy two queries in
 * opposite orders and an insert that skips rows already present. Everything is written in one
 * transaction, so an error that Copy passes on leaves the target without a partial copy.
 */
#include "backend/salvage.h"

#include "backend/database.h"

namespace {

/// The second way comes from the other end, and so reaches what lies behind the damage.
template <class Insert>
void Copy(Database& from, const char* forwards, const char* backwards, Insert insert) {
    // With rows 1 to 10 and damage at 5, the first way brings 1 to 4 and the second 10 to 6. On an
    // undamaged table the second way meets only duplicates.
    for (const char* way : {forwards, backwards}) {
        try {
            auto row = from.Query(way);
            while (row.Next()) insert(row);
        } catch (const DatabaseError& error) {
            // Damage merely ends this way. Other errors, such as a failed insert, must end the
            // whole copy, or rows would be lost unnoticed.
            if (!error.damaged) throw;
        }
    }
}

}  // namespace

void CopyReadable(const std::string& damaged, Database& into) {
    Database from(damaged);
    Transaction transaction(into);
    using Row = Database::Rows;
    Copy(from, "SELECT id FROM account ORDER BY id", "SELECT id FROM account ORDER BY id DESC",
         [&](const Row& row) { into.Run("INSERT OR IGNORE INTO account VALUES(?)", row.Number(0)); });
    // The backward query must be the exact reverse of the forward one, or rows behind the damage
    // could be missed.
    Copy(from, "SELECT kind, identity, account FROM sign_in ORDER BY rowid",
         "SELECT kind, identity, account FROM sign_in ORDER BY rowid DESC", [&](const Row& row) {
             into.Run("INSERT OR IGNORE INTO sign_in VALUES(?, ?, ?)", row.Number(0), row.Text(1), row.Number(2));
         });
    Copy(from, "SELECT owner, kind, key, value FROM record ORDER BY owner, kind, key",
         "SELECT owner, kind, key, value FROM record ORDER BY owner DESC, kind DESC, key DESC", [&](const Row& row) {
             into.Run("INSERT OR IGNORE INTO record VALUES(?, ?, ?, ?)", row.Number(0), row.Number(1), row.Text(2),
                      row.Text(3));
         });
    Copy(from, "SELECT id, account, actor FROM character ORDER BY id",
         "SELECT id, account, actor FROM character ORDER BY id DESC", [&](const Row& row) {
             into.Run("INSERT OR IGNORE INTO character VALUES(?, ?, ?)", row.Number(0), row.Number(1), row.Text(2));
         });
    Copy(from, "SELECT id, account, equip, data FROM item ORDER BY id",
         "SELECT id, account, equip, data FROM item ORDER BY id DESC", [&](const Row& row) {
             into.Run("INSERT OR IGNORE INTO item VALUES(?, ?, ?, ?)", row.Number(0), row.Number(1), row.Text(2),
                      row.Text(3));
         });
    transaction.Commit();
}
