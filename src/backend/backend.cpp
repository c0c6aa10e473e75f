/*
 * Carries out named calls against an SQLite store and turns their exceptions into error codes or
 * refusals. Execute takes a waiting disturbance, hands the call to Carry and notes the outcome in
 * a short log. Carry opens one transaction, leads the call to SignIn, ChangeLinks, a server
 * function or a client call, and takes over the signed-in account once the commit has gone
 * through. ReplaceStore sets a damaged database aside and signs the player out. PrepareAccount and
 * ChangeAccount bypass Execute, so their exceptions reach the caller.
 */
#include "backend/backend.h"

#include <algorithm>
#include <filesystem>

#include "backend/call.h"
#include "backend/client_calls.h"
#include "backend/database.h"
#include "backend/joining.h"
#include "backend/login.h"
#include "backend/rulebook.h"
#include "backend/salvage.h"
#include "backend/server_functions.h"
#include "backend/service_error.h"
#include "backend/sign_in.h"
#include "backend/test_store.h"
#include "backend/title_data.h"
#include "data/record_names.h"

namespace {

constexpr std::size_t kRemembered = 500;
constexpr int kStoreVersion = 2;

Rulebook Load(const Backend::Options& options, std::vector<std::string>* problems) {
    std::vector<std::string> ignored;
    return Rulebook::Load(options.content, problems ? *problems : ignored);
}

/// In stores of version 1 a level was as much as two are now. Heroes keep what their practice and their breakthroughs
/// were worth, apart from accounts that have bought levels at the new price already.
void RaiseLevels(Database& database) {
    auto accounts = database.Query("SELECT id FROM account");
    while (accounts.Next()) {
        std::vector<Character> heroes = Player(database, accounts.Number(0)).Characters();
        // Fewer points than the old price of the level mean that it was bought at the new one. At
        // level 10 the old price is 22 * 10 - 68 = 152, so a hero with 151 points keeps the whole
        // account as it is.
        const auto hasNewPrice = [](const Character& hero) {
            const int oldPrice = 22 * hero.statistics.Number(Record::kPowerLevel) - 68;
            return hero.statistics.Number(Record::kPowerPoints) < oldPrice;
        };
        if (std::any_of(heroes.begin(), heroes.end(), hasNewPrice)) continue;
        for (Character& hero : heroes) {
            const int level = hero.statistics.Number(Record::kPowerLevel);
            const int most = 20 + 2 * hero.statistics.Number(Record::kLimitBreaks);
            // Level 10 becomes 2 * 10 - 4 = 16; level 14 would become 24 but stops at 20 without a
            // breakthrough. The outer max keeps low levels from sinking: level 3 would come out as
            // 2 and stays 3.
            hero.statistics.Set(Record::kPowerLevel, std::max(level, std::min(2 * level - 4, most)));
        }
    }
}

void PrepareStore(Database& database) {
    // With a write-ahead log a killed process loses no answered call, and no call waits for the disk.
    database.Run("PRAGMA journal_mode=WAL");
    // Both settings have to come before the transaction: SQLite neither switches to a write-ahead
    // log nor changes the synchronous level inside one.
    database.Run("PRAGMA synchronous=NORMAL");
    Transaction transaction(database);
    int version = 0;
    {
        auto rows = database.Query("PRAGMA user_version");
        if (rows.Next()) version = static_cast<int>(rows.Number(0));
    }
    if (version > kStoreVersion) throw DatabaseError("the store belongs to a newer version of the game");
    if (version == 0) {
        // Ids start at 1 here, so 0 is free to mean that there is no account; AUTOINCREMENT also
        // keeps the id of a deleted row from being given again.
        database.Run("CREATE TABLE account(id INTEGER PRIMARY KEY AUTOINCREMENT)");
        database.Run("CREATE TABLE sign_in(kind INTEGER, identity TEXT, account INTEGER, PRIMARY KEY(kind, identity))");
        database.Run(
            "CREATE TABLE record(owner INTEGER, kind INTEGER, key TEXT, value TEXT, "
            "PRIMARY KEY(owner, kind, key)) WITHOUT ROWID");
        database.Run(
            "CREATE TABLE character(id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER, actor TEXT, "
            "UNIQUE(account, actor))");
        database.Run("CREATE TABLE item(id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER, equip TEXT, data TEXT)");
        database.Run("CREATE INDEX item_of_account ON item(account)");
    }
    // The version number is written in the same transaction as the levels, so an upgrade that
    // breaks off starts again from untouched levels, and a finished one is not applied twice.
    if (version == 1) RaiseLevels(database);
    if (version < kStoreVersion) database.Run("PRAGMA user_version=2");
    transaction.Commit();
}

}  // namespace

Backend::Backend(const Options& options, std::vector<std::string>* problems)
    : Backend(options, Load(options, problems)) {
    try {
        // A caller that passes a list has the store opened at once, so that damage can be reported
        // in it.
        if (problems) Store();
    } catch (const DatabaseError& error) {
        if (!error.damaged) return;  // the first call shows it
        problems->push_back(_options.store + " could not be read (" + error.what() + ") and was set aside");
        ReplaceStore();
        // Makes the next Execute answer kStoreReplaced once, since no call is under way here that
        // could bring the news.
        _replaced = true;
    }
}

Backend::Backend(Options options, Rulebook rules)
    : clock(UtcNow),
      _options(std::move(options)),
      _rules(std::make_unique<Rulebook>(std::move(rules))),
      _title(std::make_unique<TitleData>(_rules->offers)) {}

Backend::~Backend() = default;

/// Opened with the first call: a store that cannot be opened is an error that the client shows.
Database& Backend::Store() {
    if (!_database) {
        // Held in a local until PrepareStore has succeeded: if that throws, _database stays empty
        // and the next call tries again from the start.
        auto database = std::make_unique<Database>(_options.store);
        PrepareStore(*database);
        _database = std::move(database);
    }
    return *_database;
}

/// Else the player would be sent back to the start for ever.
void Backend::ReplaceStore() {
    // The connection is closed before its files are moved, and the player has to sign in again
    // against the new store.
    _database.reset();
    _account = 0;
    const std::string aside = _options.store + ".broken";
    std::error_code ignored;
    std::filesystem::rename(_options.store + "-wal", aside + "-wal", ignored);  // belongs to that file alone
    std::filesystem::rename(_options.store, aside, ignored);
    try {
        CopyReadable(aside, Store());
    } catch (const DatabaseError&) {
        // The next call shows it.
    }
}

void Backend::Disturb(std::string name, Disturbance disturbance) {
    _disturbances.emplace_back(std::move(name), disturbance);
}

// Takes out the first entry of that name, so several are used in the order in which they were
// added. With none waiting it returns a delay of 0 frames, which changes nothing.
Backend::Disturbance Backend::TakeDisturbance(const std::string& name) {
    for (auto it = _disturbances.begin(); it != _disturbances.end(); ++it) {
        if (it->first != name) continue;
        const Disturbance disturbance = it->second;
        _disturbances.erase(it);
        return disturbance;
    }
    return {};
}

BackendAnswer Backend::Execute(const std::string& path, const Json& request) {
    const bool named = path == "ExecuteCloudScript";
    const std::string& name = named ? request["FunctionName"].ToText() : path;
    const Disturbance disturbance = TakeDisturbance(name);
    BackendAnswer answer;
    answer.delayFrames = disturbance.delayFrames;
    std::string outcome = "done";
    const auto fail = [&](int errorCode, int responseCode, const char* report) {
        answer.errorCode = errorCode;
        answer.responseCode = responseCode;
        answer.errorReport = outcome = report;
    };
    try {
        // Thrown before the store is touched; the flag is cleared in the same step, so the call
        // after this one goes on normally.
        if (std::exchange(_replaced, false)) throw ServiceError(kStoreReplaced, 503, "the store was damaged");
        if (disturbance.kind == Disturbance::eKind::Error)
            throw ServiceError(disturbance.errorCode, disturbance.responseCode, "disturbed by a test");
        if (disturbance.kind == Disturbance::eKind::Refusal) Refuse("disturbed by a test");
        answer.result = Carry(path, request);
        // Carry has committed by now, so what the call did stays although the client gets an
        // error.
        if (disturbance.kind == Disturbance::eKind::LostReply) fail(kServiceUnavailable, 503, "the reply got lost");
    } catch (const Refusal& refusal) {
        // A refused server function still succeeds as a call: errorCode stays 0 and the function's
        // own refusal answer is the result. A plain call or an unknown function name gets
        // kInvalidRequest.
        const auto function = named ? AllServerFunctions().find(name) : AllServerFunctions().end();
        if (function == AllServerFunctions().end()) {
            fail(kInvalidRequest, 400, refusal.what());
        } else {
            answer.result = Json::Object({{"FunctionName", name}, {"FunctionResult", function->second.Answer(true)}});
            outcome = std::string("refused: ") + refusal.what();
        }
    } catch (const ServiceError& error) {
        fail(error.errorCode, error.responseCode, error.what());
    } catch (const DatabaseError& error) {
        // The transaction inside Carry has been unwound before this runs, so the database can be
        // closed and exchanged. _replaced stays false, as this very answer brings the news.
        if (error.damaged) ReplaceStore();
        fail(error.damaged ? kStoreReplaced : error.refused ? kStoreRefused : kServiceUnavailable, 503, error.what());
    } catch (const std::exception& error) {
        fail(kServiceUnavailable, 503, error.what());
    }
    if (_executed.size() == kRemembered) _executed.pop_front();
    _executed.push_back({name, outcome});
    return answer;
}

/// Checks, applies, stores: whatever is thrown on the way takes all of it back.
Json Backend::Carry(const std::string& path, const Json& request) {
    Database& database = Store();
    const std::int64_t now = clock();
    Transaction transaction(database);
    // SignIn changes this copy. _account follows after the commit, so a login that fails leaves
    // whoever was signed in before.
    std::int64_t account = _account;
    Json result;
    if (path == "LoginWithCustomID" || path == "LoginWithGoogleAccount") {
        result = SignIn(path, request, now, account);
    } else {
        if (account == 0) throw ServiceError(kNotSignedIn, 401, "nobody is signed in");
        Player player(database, account);
        if (path == "ExecuteCloudScript") {
            const std::string& name = request["FunctionName"].ToText();
            const auto function = AllServerFunctions().find(name);
            if (function == AllServerFunctions().end()) throw Refusal("there is no function \"" + name + '"');
            Call call(*_rules, _title->At(now), player, request["FunctionParameter"], now);
            call.answer = function->second.Answer(false);
            call.RequireSameDay();
            function->second.run(call);
            result = Json::Object({{"FunctionName", request["FunctionName"]}, {"FunctionResult", call.answer}});
        } else if (path == "LinkGoogleAccount" || path == "UnlinkCustomID") {
            result = ChangeLinks(path, request);
        } else {
            Call call(*_rules, _title->At(now), player, request, now);
            const auto plain = AllClientCalls().find(path);
            // Outside the test store this name is looked up like any other. When credit is false,
            // the check below makes sure that plain was found before it is dereferenced.
            const bool credit = path == "CreditProduct" && _options.testStore;
            if (!credit && plain == AllClientCalls().end()) throw Refusal("there is no call \"" + path + '"');
            credit ? CreditProduct(call) : plain->second(call);
            result = std::move(call.answer);
        }
    }
    transaction.Commit();
    _account = account;
    return result;
}

std::string Backend::ExternalIdentity(const Json& request) const {
    // Without an identityOf the identity is empty, so both external login and linking end in
    // kUnknownIdentity.
    std::string identity = _options.identityOf ? _options.identityOf(request["ServerAuthCode"].ToText()) : "";
    if (identity.empty()) throw ServiceError(kUnknownIdentity, 401, "the sign-in provider does not know this code");
    return identity;
}

Json Backend::SignIn(const std::string& path, const Json& request, std::int64_t now, std::int64_t& account) {
    const SignIns signIns(Store());
    const bool device = path == "LoginWithCustomID";
    const auto kind = device ? SignIns::eKind::Device : SignIns::eKind::External;
    const std::string identity = device ? request["CustomId"].ToText() : ExternalIdentity(request);
    Require(!identity.empty() && identity.size() <= 200, "no device id");

    account = signIns.Find(kind, identity);
    const bool isNew = account == 0;
    if (isNew) {
        // A device may open an account when it asks for one; an external identity has to be linked
        // first, whatever CreateAccount says.
        if (!device || !request["CreateAccount"].ToBool())
            throw ServiceError(kUnknownAccount, 404, "there is no such account");
        account = signIns.CreateAccount();
        signIns.Link(account, kind, identity);
    }
    Player player(Store(), account);
    // Still inside Carry's transaction, so a failure from here on leaves no half-made account or
    // sign-in behind.
    if (isNew) ApplyAccountState(player, *_rules, _rules->accounts["new"], now);
    WelcomeThoseMissed(player, _rules->tables);
    Call call(*_rules, _title->At(now), player, request, now);
    Json result = LoginReply(call);
    result["NewlyCreated"] = isNew;
    result["AccountInfo"] = Json::Object({{"CustomId", signIns.IdentityOf(account, SignIns::eKind::Device)},
                                          {"GoogleUserId", signIns.IdentityOf(account, SignIns::eKind::External)}});
    return result;
}

Json Backend::ChangeLinks(const std::string& path, const Json& request) {
    const SignIns signIns(Store());
    if (path == "LinkGoogleAccount") {
        const std::string identity = ExternalIdentity(request);
        const std::int64_t owner = signIns.Find(SignIns::eKind::External, identity);
        // Linking an identity again to the account that has it is allowed: with account 3 signed
        // in, owner 3 passes and owner 7 ends in kIdentityTaken.
        if (owner != 0 && owner != _account) throw ServiceError(kIdentityTaken, 409, "it belongs to another account");
        signIns.Link(_account, SignIns::eKind::External, identity);
    } else {
        Require(!signIns.IdentityOf(_account, SignIns::eKind::External).empty(), "nobody could sign in any more");
        signIns.Unlink(_account, SignIns::eKind::Device);
    }
    return Json::Object();
}

std::string Backend::PrepareAccount(const std::string& name) {
    const Json& accounts = _rules->accounts;
    if (!accounts.Has(name)) return {};
    std::string deviceId = "prepared " + name;
    const SignIns signIns(Store());
    Transaction transaction(Store());
    // The device id is fixed for each state, "prepared veteran" for "veteran", so preparing it
    // twice empties and refills the same account.
    std::int64_t account = signIns.Find(SignIns::eKind::Device, deviceId);
    if (account == 0) {
        account = signIns.CreateAccount();
        signIns.Link(account, SignIns::eKind::Device, deviceId);
    }
    Player player(Store(), account);
    player.Clear();
    ApplyAccountState(player, *_rules, accounts["new"], clock());
    // A named state is laid over "new", so whatever it leaves out keeps the value that a new
    // player has.
    if (name != "new") ApplyAccountState(player, *_rules, accounts[name], clock());
    transaction.Commit();
    return deviceId;
}

void Backend::ChangeAccount(const Json& state) {
    Transaction transaction(Store());
    Player player(Store(), _account);
    ApplyAccountState(player, *_rules, state, clock());
    transaction.Commit();
}
