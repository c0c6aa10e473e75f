/*
 * Keeps one SQLite connection together with its compiled statements and turns SQLite's error codes
 * into DatabaseError. A query fetches its statement from Prepare, binds the values and hands it to
 * Rows, whose destructor resets it for the next use. Transaction wraps such statements and rolls
 * back on destruction unless Commit succeeded.
 */
#include "backend/database.h"

#include <sqlite3.h>

#include <filesystem>

namespace {

constexpr int kBusyMilliseconds = 2000;

[[noreturn]] void Fail(sqlite3* database) {
    if (!database) throw DatabaseError("out of memory");
    throw DatabaseError(sqlite3_errmsg(database), sqlite3_errcode(database));
}

}  // namespace

// Other codes, such as SQLITE_BUSY or the default 0, leave both flags false.
DatabaseError::DatabaseError(const std::string& what, int sqliteCode)
    : std::runtime_error(what),
      damaged(sqliteCode == SQLITE_NOTADB || sqliteCode == SQLITE_CORRUPT),
      refused(sqliteCode == SQLITE_FULL || sqliteCode == SQLITE_READONLY || sqliteCode == SQLITE_CANTOPEN ||
              sqliteCode == SQLITE_IOERR || sqliteCode == SQLITE_PERM) {}

Database::Database(const std::string& path) {
    if (const int code = sqlite3_open(path.c_str(), &_database); code != SQLITE_OK) {
        // The message belongs to the connection, so it is copied before closing. Even a failed
        // open can leave a handle, and the destructor does not run when a constructor throws.
        const std::string reason = _database ? sqlite3_errmsg(_database) : "out of memory";
        sqlite3_close(_database);
        throw DatabaseError(path + ": " + reason, code);
    }
    sqlite3_busy_timeout(_database, kBusyMilliseconds);
    // Whoever can read a device id can sign in with it.
    using std::filesystem::perms;
    // Taking an error code instead of throwing lets a database without a file, such as ":memory:",
    // open all the same.
    std::error_code isNoFile;
    std::filesystem::permissions(path, perms::owner_read | perms::owner_write, isNoFile);
}

Database::~Database() {
    // Statements go first, because sqlite3_close refuses to close a connection that still has
    // some.
    for (auto& [sql, statement] : _statements) sqlite3_finalize(statement);
    sqlite3_close(_database);
}

sqlite3_stmt* Database::Prepare(const char* sql) {
    // A reference into the map: a new text starts as null, and compiling fills the entry in place.
    sqlite3_stmt*& statement = _statements[sql];
    if (!statement &&
        sqlite3_prepare_v3(_database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
        Fail(_database);
    if (sqlite3_stmt_busy(statement)) throw DatabaseError(std::string("runs already: ") + sql);
    return statement;
}

void Database::Bind(sqlite3_stmt* statement, int index, std::int64_t value) {
    if (sqlite3_bind_int64(statement, index, value) != SQLITE_OK) Fail(_database);
}

void Database::Bind(sqlite3_stmt* statement, int index, std::string_view value) {
    const int size = static_cast<int>(value.size());
    // A null pointer would bind NULL instead of an empty text. SQLite copies the bytes, so the
    // view may end before the statement runs.
    if (sqlite3_bind_text(statement, index, value.data() ? value.data() : "", size, SQLITE_TRANSIENT) != SQLITE_OK)
        Fail(_database);
}

std::int64_t Database::LastId() const {
    return sqlite3_last_insert_rowid(_database);
}

Database::Rows::~Rows() {
    sqlite3_reset(_statement);
}

bool Database::Rows::Next() {
    const int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail(_database);
    return result == SQLITE_ROW;
}

std::int64_t Database::Rows::Number(int column) const {
    return sqlite3_column_int64(_statement, column);
}

std::string Database::Rows::Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(_statement, column))) : std::string();
}

// The write lock is taken at once: a second process then waits here and not in the middle of a call.
Transaction::Transaction(Database& database) : _database(database) {
    _database.Run("BEGIN IMMEDIATE");
}

Transaction::~Transaction() {
    if (!_open) return;
    try {
        _database.Run("ROLLBACK");
    } catch (const DatabaseError&) {
        // SQLite has already rolled back, for example on a full disk.
    }
}

void Transaction::Commit() {
    _database.Run("COMMIT");
    // Reached only after a successful COMMIT; if that throws, the destructor still rolls back.
    _open = false;
}
