#pragma once
#include <cstdint>
#include <functional>
#include <string>

class Database;

/// Which account belongs to a device, and which to somebody's identity with a sign-in provider.
class SignIns final {
public:
    enum class eKind { Device = 1, External = 2 };

    explicit SignIns(Database& database) : _database(database) {}

    /// 0 when nobody has it.
    std::int64_t Find(eKind kind, const std::string& identity) const;
    /// Empty when the account has none of that kind.
    std::string IdentityOf(std::int64_t account, eKind kind) const;
    std::int64_t CreateAccount() const;
    /// Takes the place of the account's former identity of that kind, and of its former owner.
    void Link(std::int64_t account, eKind kind, const std::string& identity) const;
    void Unlink(std::int64_t account, eKind kind) const;

private:
    Database& _database;
};
