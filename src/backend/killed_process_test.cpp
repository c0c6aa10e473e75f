#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "backend/backend_testing.h"

namespace {

constexpr int kGold = 1000;  ///< for 30 diamonds

/// Buys gold until it is killed, and reports each answered purchase.
[[noreturn]] void BuyUntilKilled(const std::string& store, int report) {
    Backend backend({.store = store}, SmallRules());
    const Json device = Json::Object({{"CustomId", backend.PrepareAccount("rich")}, {"CreateAccount", false}});
    backend.Execute("LoginWithCustomID", device);
    const Json buy = Json::Object({{"ItemId", "gold1"}, {"Price", 30}, {"VirtualCurrency", "DI"}});
    while (backend.Execute("PurchaseItem", buy).Succeeded())
        if (write(report, "x", 1) != 1) break;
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
        close(pipe[1]);
        char answer = 0;
        ASSERT_EQ(read(pipe[0], &answer, 1), 1);
        std::this_thread::sleep_for(std::chrono::microseconds(700 * round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        int answered = 1;
        while (read(pipe[0], &answer, 1) == 1) ++answered;
        close(pipe[0]);

        PlayerSession session({.store = store});
        session.device = "prepared rich";
        const int bought = (session.Balance("GO") - 1000000) / kGold;
        EXPECT_EQ(session.Balance("GO"), 1000000 + kGold * bought);
        EXPECT_EQ(session.Balance("DI"), 100000 - 30 * bought) << "half of a purchase";
        EXPECT_TRUE(bought == answered || bought == answered + 1) << bought << " stored, " << answered << " answered";
        using std::filesystem::perms;
        EXPECT_EQ(std::filesystem::status(store).permissions(), perms::owner_read | perms::owner_write);
        std::filesystem::remove_all(folder);
    }
}

TEST(DamagedStore, IsSetAsideForANewOne) {
    const std::string store = testing::TempDir() + "damaged" + std::to_string(getpid());
    std::ofstream(store) << std::string(5000, 'x');
    std::vector<std::string> problems;
    Backend backend({.store = store, .content = "content"}, &problems);
    EXPECT_EQ(problems.size(), 1u);
    const Json device = Json::Object({{"CustomId", "device"}, {"CreateAccount", true}});
    EXPECT_TRUE(backend.Execute("LoginWithCustomID", device).Succeeded());
    EXPECT_EQ(std::filesystem::file_size(store + ".broken"), 5000u);
    for (const char* end : {"", "-wal", "-shm", ".broken"}) std::filesystem::remove(store + end);
}
