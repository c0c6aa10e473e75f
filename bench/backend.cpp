// What a call to the embedded back end costs a player who owns every character and a full inventory, with the store in
// a file. `median` is the figure to look at: single calls wait for the disk when the log is written back.
#include "backend/backend.h"

#include <benchmark/benchmark.h>

#include <filesystem>

#include "data/integrity.h"

namespace {

// The constructor plays runs until a login shows at least this many items. It must stay above 100,
// since the item for LockEquip is taken at index 100.
constexpr std::size_t kFullInventory = 212;

/// A veteran whose bags are full.
class Player {
public:
    Player() : _folder(std::filesystem::temp_directory_path() / "kestrand-bench-backend") {
        // The folder has a fixed name, so a store left behind by a broken-off run is removed
        // first; otherwise the veteran would start with its old state.
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        _backend = std::make_unique<Backend>(Backend::Options{.store = (_folder / "store.db").string()});
        // Fill needs these sums for its list of items, so they are loaded before the first run is
        // reported.
        _sums.Load("content/integrity.json", _problems);
        // PrepareAccount has already made the account, so the login must find it and not create
        // one. The same request serves the Login benchmark.
        _login = Json::Object({{"CustomId", _backend->PrepareAccount("veteran")}, {"CreateAccount", false}});
        Json state = Call("LoginWithCustomID", _login);
        _backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"EN", 10000}})}}));  // for all the runs
        // Each turn asks only for what is still missing: with 12 items there, Fill gets 200. The
        // condition also keeps the unsigned subtraction from wrapping around.
        while (state["UserInventory"].size() < kFullInventory) {
            Fill(kFullInventory - state["UserInventory"].size());
            state = Call("LoginWithCustomID", _login);
        }
        character = std::as_const(state)["CharacterList"][0]["CharacterId"];
        item = std::as_const(state)["UserInventory"][100]["ItemInstanceId"];
    }
    ~Player() { std::filesystem::remove_all(_folder); }

    // Throws on a failed answer, so that a refused request stops the benchmark and does not pass
    // for a fast one.
    Json Call(const std::string& path, const Json& request) {
        const BackendAnswer answer = _backend->Execute(path, request);
        if (!answer.Succeeded()) throw std::runtime_error(path + ": " + answer.errorReport);
        return answer.result;
    }
    Json Ask(const char* function, const Json& arguments) {
        const Json request = Json::Object({{"FunctionName", function}, {"FunctionParameter", arguments}});
        const Json answer = Call("ExecuteCloudScript", request)["FunctionResult"];
        // The request as a whole can succeed although the function refused: the result is then a
        // bare "1", or an object whose retErr is "1".
        if (answer == Json("1") || answer["retErr"] == Json("1"))
            throw std::runtime_error(std::string(function) + " " + _backend->executed().back().outcome);
        return answer;
    }
    void Login() { Call("LoginWithCustomID", _login); }
    /// A whole run: entered, and reported with its items.
    void Fill(std::size_t count) {
        // The answer to EnterGame is the key of this run; EndGame hands it back as Flg, so the two
        // calls belong together in this order.
        const Json key = Ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}}));
        Json items = Json::Array();
        const Json roll = Json::Object({{"mainOp", "33"}, {"randOp0", "AttackAddRate:0.02"}, {"trsmtReCnt", "2"}});
        for (std::size_t i = 0; i < count; ++i) items.Add(Json::Object({{"Data", roll}, {"ItemId", "Equip0001"}}));
        // LstCs is taken from the dumped text of the very items sent as Lst, so nothing may change
        // them in between. A run without items sends an empty text.
        Ask("EndGame", Json::Object({{"Flg", key},
                                     {"Cl", 0},
                                     {"Cha", "0"},
                                     {"Plch", 4},
                                     {"St", 5},
                                     {"Qst", 0},
                                     {"Go", 100},
                                     {"Se", 1},
                                     {"Lst", items},
                                     {"LstCs", count ? _sums.Of(items.Dump()) : ""}}));
    }

    Json character;
    Json item;

private:
    std::filesystem::path _folder;
    std::unique_ptr<Backend> _backend;
    std::vector<std::string> _problems;
    IntegritySum _sums;
    Json _login;
};

/// The median of the single calls, in microseconds.
void Measure(benchmark::State& state, void (*call)(Player&)) {
    // Built at the first call and shared by all benchmarks here, so the costly set-up happens once
    // and outside the timed loop. What one benchmark changes in the account stays for the next.
    static Player s_player;
    std::vector<double> times;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        call(s_player);
        // The clock is read before push_back runs, so the growth of the vector is not part of a
        // sample.
        times.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }
    // Only the middle element has to be in its place, so no full sort is needed. With 30 samples
    // it is index 15, the upper of the two middle ones.
    std::nth_element(times.begin(), times.begin() + static_cast<long>(times.size() / 2), times.end());
    state.counters["median_us"] = times[times.size() / 2];
}

}  // namespace

BENCHMARK_CAPTURE(Measure, Login, [](Player& player) { player.Login(); });
BENCHMARK_CAPTURE(Measure, GetUserInventory, [](Player& player) { player.Call("GetUserInventory", {}); });
BENCHMARK_CAPTURE(Measure, UpdateUserData, [](Player& player) {
    player.Call("UpdateUserData", Json::Object({{"Data", Json::Object({{"selectedChapter", "4"}})}}));
});
BENCHMARK_CAPTURE(Measure, LockEquip, [](Player& player) {
    player.Ask("LockEquip", Json::Object({{"EqpId", player.item}, {"Lck", 1}}));
});
BENCHMARK_CAPTURE(Measure, HideWing, [](Player& player) {
    player.Ask("HideWing", Json::Object({{"ChrId", player.character}, {"Hid", 1}}));
});
BENCHMARK_CAPTURE(Measure, RefreshMail, [](Player& player) { player.Ask("RefreshMail", Json::Object({{"Mtc", 11}})); });
// The count is fixed because each pass plays a run that the store keeps; the library would
// otherwise choose the number of passes itself.
BENCHMARK_CAPTURE(Measure, RunEnteredAndEnded, [](Player& player) { player.Fill(0); })->Iterations(30);

BENCHMARK_MAIN();
