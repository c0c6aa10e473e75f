/*
 * Puts the store through what can go wrong outside the program: a process killed while it writes,
 * a file damaged before or during use, data from an older version, and a path that cannot be
 * opened. Each test builds a store on disk, harms or alters it, and opens it again through a new
 * backend to see what is left and what the player is told. Store names carry the process id, so
 * runs side by side do not share files.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "backend/backend_testing.h"
#include "backend/database.h"
#include "backend/player.h"

namespace {

constexpr int kGold = 1000;  ///< for 30 diamonds

/// Buys gold until it is killed, and reports each answered purchase.
[[noreturn]] void BuyUntilKilled(const std::string& store, int report) {
    Backend backend({.store = store}, SmallRules());
    const Json device = Json::Object({{"CustomId", backend.PrepareAccount("rich")}, {"CreateAccount", false}});
    backend.Execute("LoginWithCustomID", device);
    const Json buy = Json::Object({{"ItemId", "gold1"}, {"Price", 30}, {"VirtualCurrency", "DI"}});
    // One byte goes out after each successful answer, so the bytes in the pipe count the purchases
    // that the buyer knows of.
    while (backend.Execute("PurchaseItem", buy).Succeeded())
        if (write(report, "x", 1) != 1) break;
    // Leaves without the exit handlers and destructors that the forked child has inherited from
    // the test program.
    _exit(1);
}

}  // namespace

TEST(KilledProcess, KeepsEveryAnsweredCallAndNoHalfOfAnother) {
    const std::string folder = testing::TempDir() + "killed" + std::to_string(getpid());
    for (int round = 0; round < 12; ++round) {
        std::filesystem::create_directory(folder);
        const std::string store = folder + "/store.db";
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        const pid_t child = fork();
        if (child == 0) BuyUntilKilled(store, pipe[1]);
        // The parent has to give up its own writing end, or the counting loop below would never
        // see the end of the pipe.
        close(pipe[1]);
        char answer = 0;
        // Waits for the first answered purchase, so the kill comes after the login and not during
        // the preparation.
        ASSERT_EQ(read(pipe[0], &answer, 1), 1);
        // The delay grows from 0 to 7700 microseconds over the rounds, so the kill falls at
        // different points of a purchase.
        std::this_thread::sleep_for(std::chrono::microseconds(700 * round));
        kill(child, SIGKILL);
        // The child must be gone before the store is opened again.
        waitpid(child, nullptr, 0);
        // Starts at 1 for the byte read above. Bytes already written stay in the pipe after the
        // child's death.
        int answered = 1;
        while (read(pipe[0], &answer, 1) == 1) ++answered;
        close(pipe[0]);

        PlayerSession session({.store = store});
        session.device = "prepared rich";
        // The division drops any remainder, which the next check would reveal. A balance of
        // 1003000 means 3 purchases and so 100000 - 90 = 99910 diamonds.
        const int bought = (session.Balance("GO") - 1000000) / kGold;
        EXPECT_EQ(session.Balance("GO"), 1000000 + kGold * bought);
        EXPECT_EQ(session.Balance("DI"), 100000 - 30 * bought) << "half of a purchase";
        // The kill can fall between storing a purchase and reporting it, so one more than answered
        // is allowed, but never one less.
        EXPECT_TRUE(bought == answered || bought == answered + 1) << bought << " stored, " << answered << " answered";
        using std::filesystem::perms;
        EXPECT_EQ(std::filesystem::status(store).permissions(), perms::owner_read | perms::owner_write);
        std::filesystem::remove_all(folder);
    }
}

TEST(DamagedStore, IsSetAsideForANewOne) {
    const std::string store = testing::TempDir() + "damaged" + std::to_string(getpid());
    // Plain text of this length is no database, so the damage is found when the store is opened.
    std::ofstream(store) << std::string(5000, 'x');
    std::vector<std::string> problems;
    Backend backend({.store = store, .content = "content"}, &problems);
    EXPECT_EQ(problems.size(), 1u);
    const Json device = Json::Object({{"CustomId", "device"}, {"CreateAccount", true}});
    EXPECT_EQ(backend.Execute("LoginWithCustomID", device).errorCode, kStoreReplaced) << "the player is told";
    // The notice is given once; the same login then works on the new store.
    EXPECT_TRUE(backend.Execute("LoginWithCustomID", device).Succeeded());
    EXPECT_EQ(std::filesystem::file_size(store + ".broken"), 5000u);
    for (const char* end : {"", "-wal", "-shm", ".broken"}) std::filesystem::remove(store + end);
}

/// The damage lies where no start looks: it shows with the account that stands there.
TEST(DamagedStore, IsReplacedInUseByWhatCanBeRead) {
    const std::string store = testing::TempDir() + "worn" + std::to_string(getpid());
    constexpr int kAccounts = 300;
    const auto login = [](Backend& backend, int account, bool create) {
        return backend.Execute("LoginWithCustomID", Json::Object({{"CustomId", "device" + std::to_string(account)},
                                                                  {"CreateAccount", create}}));
    };
    {
        // The block closes the backend, so that the accounts are in the main file before it is
        // overwritten.
        Backend backend({.store = store}, SmallRules());
        for (int account = 0; account < kAccounts; ++account) ASSERT_TRUE(login(backend, account, true).Succeeded());
    }
    constexpr int kPage = 4096;
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    const int pages = int(std::filesystem::file_size(store)) / kPage;
    ASSERT_GT(pages, 20);
    // Overwrites one whole page in the middle: with 100 pages this is page 50, at byte 204800.
    file.seekp(kPage * (pages / 2));
    file << std::string(kPage, char(0xee));
    file.close();

    Backend backend({.store = store}, SmallRules());
    int told = 0, known = 0;
    for (int account = 0; account < kAccounts; ++account) {
        BackendAnswer answer = login(backend, account, false);
        if (answer.errorCode == kStoreReplaced) {
            // The login that meets the damage is repeated, to see whether its account was carried
            // over.
            ++told;
            answer = login(backend, account, false);
        }
        known += answer.Succeeded();
    }
    EXPECT_EQ(told, 1);
    // Some accounts may be lost with the page, but more than 225 of the 300 must still be known.
    EXPECT_GT(known, kAccounts * 3 / 4);
    EXPECT_TRUE(std::filesystem::exists(store + ".broken"));
    for (const char* end : {"", "-wal", "-shm", ".broken", ".broken-wal", ".broken-shm"})
        std::filesystem::remove(store + end);
}

TEST(OlderStore, KeepsWhatLevelsWereWorth) {
    const std::string store = testing::TempDir() + "older" + std::to_string(getpid());
    for (const int practice : {152, 84}) {  // what the tenth level has cost before, and what it costs now
        {
            PlayerSession session({.store = store});
            session.Play("rich");
        }
        {
            Database database(store);
            Player player(database, 2);  // behind that of the device itself
            player.FindCharacterByActor("Actor0201")->statistics.Set("pp", practice);
            player.FindCharacterByActor("Actor2103")->statistics.Set("pow", 2);
            player.FindCharacterByActor("Actor2103")->statistics.Set("pp", 10);
            // Marks the store as an older one, so the next start has to convert it.
            database.Run("PRAGMA user_version=1");
        }
        // The second start shows that the conversion is not applied again to levels already
        // converted.
        for (int start = 0; start < 2; ++start) {
            PlayerSession session({.store = store});
            session.device = "prepared rich";
            // Points worth level 10 at the old cost must not turn into 16, so 152 keeps its worth
            // by raising the level and 84 stays at 10.
            EXPECT_EQ(session.Statistic("Actor0201", "pow"), practice == 152 ? 16 : 10);
            EXPECT_EQ(session.Statistic("Actor2103", "pow"), 2);
        }
        for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(store + end);
    }
}

TEST(RefusedStore, SaysSo) {
    // Nothing can be created under /proc, not even by root, so opening fails wherever the test
    // runs.
    Backend backend({.store = "/proc/nowhere/store.db"}, SmallRules());
    const Json device = Json::Object({{"CustomId", "device"}, {"CreateAccount", true}});
    EXPECT_EQ(backend.Execute("LoginWithCustomID", device).errorCode, kStoreRefused);
}
