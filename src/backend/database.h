#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

/// The store could not be read or written.
class DatabaseError final : public std::runtime_error {
public:
    explicit DatabaseError(const std::string& what, int sqliteCode = 0);

    bool damaged;  ///< what stands in the file cannot be read, and trying again does not help
    bool refused;  ///< the disk is full, or the file belongs to somebody else
};

/// One SQLite file. Each statement is compiled once and kept.
class Database final {
public:
    /// The answer of a statement, read row by row. The statement is free again when this goes.
    class Rows final {
    public:
        Rows(sqlite3* database, sqlite3_stmt* statement) : _database(database), _statement(statement) {}
        Rows(const Rows&) = delete;
        ~Rows();

        bool Next();
        std::int64_t Number(int column) const;
        std::string Text(int column) const;

    private:
        sqlite3* _database;
        sqlite3_stmt* _statement;
    };

    explicit Database(const std::string& path);
    Database(const Database&) = delete;
    ~Database();

    /// `sql` must be a literal: compiled statements are kept under it. The same statement cannot run within itself.
    template <class... Values>
    Rows Query(const char* sql, const Values&... values) {
        sqlite3_stmt* statement = Prepare(sql);
        int index = 0;
        (Bind(statement, ++index, values), ...);
        return Rows(_database, statement);
    }
    template <class... Values>
    void Run(const char* sql, const Values&... values) {
        Query(sql, values...).Next();
    }
    /// Inserts one row and answers its id.
    template <class... Values>
    std::int64_t Insert(const char* sql, const Values&... values) {
        Run(sql, values...);
        return LastId();
    }

private:
    sqlite3_stmt* Prepare(const char* sql);
    void Bind(sqlite3_stmt* statement, int index, std::int64_t value);
    void Bind(sqlite3_stmt* statement, int index, int value) { Bind(statement, index, std::int64_t{value}); }
    void Bind(sqlite3_stmt* statement, int index, std::string_view value);
    std::int64_t LastId() const;

    sqlite3* _database = nullptr;
    std::unordered_map<std::string_view, sqlite3_stmt*> _statements;
};

/// Everything until `Commit` is stored as one step, or not at all.
class Transaction final {
public:
    explicit Transaction(Database& database);
    Transaction(const Transaction&) = delete;
    ~Transaction();

    void Commit();

private:
    Database& _database;
    bool _open = true;
};
