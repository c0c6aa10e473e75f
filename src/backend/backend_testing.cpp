/*
 * Drives a back end like a client and checks along the way that calls succeed and that refusals
 * change nothing. Ask wraps Get, and the small readers go through State, which logs in as `device`
 * again; after a login with another id they therefore switch back to the session's own player.
 */
#include "backend/backend_testing.h"

#include "data/utc_time.h"

PlayerSession::PlayerSession(const Backend::Options& options)
    : now(UtcMidnight({2026, 5, 3}) + 12 * 3600 * kSecond), backend(options, SmallRules()), sums(SmallRules().sums) {
    // Set before Login, which reads the clock. The function holds this object's address, so a
    // session must stay where it was built.
    backend.clock = [this] { return now; };
    Login();
}

Json PlayerSession::Get(const std::string& path, const Json& request) {
    const BackendAnswer answer = backend.Execute(path, request);
    // A refused server function passes here, because Execute gives it no error report.
    EXPECT_EQ(answer.errorReport, "") << path;
    return answer.result;
}

Json PlayerSession::Ask(const std::string& function, const Json& arguments) {
    return Get("ExecuteCloudScript",
               Json::Object({{"FunctionName", function}, {"FunctionParameter", arguments}}))["FunctionResult"];
}

std::string PlayerSession::Refusal(const std::string& function, const Json& arguments) {
    const Json before = State();
    const Json answer = Ask(function, arguments);
    // Read before the second State, whose own calls would stand last in the log. "refused:
    // disturbed by a test" is later cut to "disturbed by a test".
    const std::string outcome = backend.executed().back().outcome;
    if (answer != Json("1") && answer["retErr"] != Json("1")) return {};
    EXPECT_TRUE(State() == before) << function << " refused and changed something";
    return outcome.substr(outcome.find(": ") + 2);
}

Json PlayerSession::Login(const std::string& deviceId, bool create) {
    return Get("LoginWithCustomID", Json::Object({{"CustomId", deviceId}, {"CreateAccount", create}}));
}

Json PlayerSession::State() {
    Json state = Login(device, false);
    state.Remove("TitleData");
    for (const Json& character : state["CharacterList"].elements())
        state[character["CharacterName"].ToText()] =
            Get("GetCharacterStatistics", Json::Object({{"CharacterId", character["CharacterId"]}}));
    return state;
}

void PlayerSession::Play(const std::string& account) {
    // An unknown name gives an empty id, with which the login below fails the test.
    device = backend.PrepareAccount(account);
    Login(device, false);
}

int PlayerSession::Balance(const char* code) {
    return State()["UserVirtualCurrency"][code].ToInt(-1);
}
std::string PlayerSession::UserData(const char* key) {
    return State()["UserData"][key]["Value"].ToText();
}
std::string PlayerSession::ReadOnly(const char* key) {
    return State()["UserReadOnlyData"][key]["Value"].ToText();
}

int PlayerSession::Statistic(const std::string& actorId, const char* name) {
    return State()[actorId]["CharacterStatistics"][name].ToInt(-1);
}

std::string PlayerSession::CharacterId(const std::string& actorId) {
    return State()[actorId]["CharacterId"].ToText();
}

Json RolledItem(const std::string& equipId, int options) {
    Json data = Json::Object({{"mainOp", "12.5"}});
    // Two options give randOp0 "MaxHp:1.25" and randOp1 "CriticalRate:2".
    for (int i = 0; i < options; ++i) data["randOp" + std::to_string(i)] = i % 2 ? "CriticalRate:2" : "MaxHp:1.25";
    if (options > 0) data["trsmtReCnt"] = "2";
    return Json::Object({{"Data", data}, {"ItemId", equipId}});
}
