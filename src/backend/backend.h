#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "backend/backend_answer.h"

class Database;
class TitleData;
struct Rulebook;

/// The game's server side within the program: one store, one signed-in player, calls carried out in the order in which
/// they come.
///
/// Each call is one transaction. It is checked, applied and stored before its answer exists; a call that is refused, or
/// that ends in an error, leaves nothing behind. Not for use by several threads at once.
class Backend final {
public:
    struct Options {
        std::string store = ":memory:";  ///< the file that keeps all accounts
        std::string content = "content";
        bool testStore = false;  ///< "CreditProduct" gives what real money would buy
        /// Who an auth code of the sign-in provider stands for; empty when it is not valid. Without it nobody can sign
        /// in that way.
        std::function<std::string(const std::string& authCode)> identityOf;
    };
    /// What is wrong with the content is added to `problems`, and where a store that was damaged lies now.
    explicit Backend(const Options& options, std::vector<std::string>* problems = nullptr);
    Backend(Options options, Rulebook rules);
    ~Backend();

    /// `path` is the name of a call: "LoginWithCustomID", "GetUserData", "ExecuteCloudScript" and so on.
    BackendAnswer Execute(const std::string& path, const Json& request);

    /// Puts an account of its own into a prepared state, named like a file in `content`/backend/accounts: "new",
    /// "loft", "veteran". Answers the device id to sign in with, which is empty when there is no such state. What was
    /// played on that account before is gone; the player's own account is not touched. Throws when the store cannot be
    /// written.
    std::string PrepareAccount(const std::string& name);

    // For tests.

    /// Milliseconds since 1970 in UTC.
    std::function<std::int64_t()> clock;

    struct Disturbance {
        enum class eKind { Delay, Error, Refusal, LostReply };
        eKind kind = eKind::Delay;
        int delayFrames = 0;
        int errorCode = kServiceUnavailable;
        int responseCode = 503;
    };
    /// Lays a state, written as the files in `content`/backend/accounts, over the account that is signed in.
    void ChangeAccount(const Json& state);

    /// Happens to the next call of that name, a path or a server function. Several wait for their turn.
    void Disturb(std::string name, Disturbance disturbance);

    struct Executed {
        std::string name;
        std::string outcome;  ///< "done", or why not
    };
    /// The last calls, oldest first. Also says why something was refused, which the client never learns.
    const std::deque<Executed>& executed() const { return _executed; }

private:
    Database& Store();
    void ReplaceStore();
    Disturbance TakeDisturbance(const std::string& name);
    Json Carry(const std::string& path, const Json& request);
    Json SignIn(const std::string& path, const Json& request, std::int64_t now, std::int64_t& account);
    Json ChangeLinks(const std::string& path, const Json& request);
    std::string ExternalIdentity(const Json& request) const;

    Options _options;
    std::unique_ptr<Rulebook> _rules;
    std::unique_ptr<TitleData> _title;
    std::unique_ptr<Database> _database;
    bool _replaced = false;  // and the player does not know yet
    std::int64_t _account = 0;
    std::vector<std::pair<std::string, Disturbance>> _disturbances;
    std::deque<Executed> _executed;
};
