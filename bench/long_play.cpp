// A newcomer plays run after run and grows between them, without window and at full speed. What is held in memory is
// taken in the lobby, so that it may not grow from the fifth run to the last. Ends with 1 when something got stuck, an
// error line came, or a new login shows another account.
//     bench_long_play [RUNS]
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "game/account/player_data.h"
#include "game/run/long_play_testing.h"

namespace {

constexpr int kRunsToWarmUp = 5;

double HeldMegabytes() {
    return double(::mallinfo2().uordblks + ::mallinfo2().hblkhd) / 1e6;
}

bool Play(int runs) {
    TestScene scene("new");
    LongPlay play(scene);
    const auto start = std::chrono::steady_clock::now();
    double early = 0;
    while (play.runs < runs) {
        if (!play.PlayRun()) return std::printf("stuck in run %d: %s\n", play.runs + 1, play.Where().c_str()), false;
        const int levels = play.Grow();
        const double held = HeldMegabytes();
        if (play.runs == kRunsToWarmUp) early = held;
        std::printf("run %2d  %6.1f s  chapter %d  %d levels  %.1f MB\n", play.runs,
                    std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(),
                    PlayerData::instance().highestPlayChapter, levels, held);
        std::fflush(stdout);
    }
    const double late = HeldMegabytes();
    std::printf("%d of %d runs won\n", play.won, play.runs);
    if (early > 0) std::printf("memory: %.1f MB, then %.1f MB: %+.1f %%\n", early, late, (late / early - 1) * 100);
    const std::string difference = play.CompareWithNewLogin();
    if (!difference.empty()) std::printf("a new login shows another account\n%s", difference.c_str());
    return difference.empty();
}

}  // namespace

int main(int count, char** arguments) {
    const bool whole = Play(count > 1 ? std::atoi(arguments[1]) : 30);
    return whole && !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed() ? 0 : 1;
}
