// A newcomer plays run after run and grows between them, without window and at full speed. What is held in memory is
// taken in the lobby, so that it may not grow from the fifth run to the last. Players notice the longest frames, not
// the average: the processor's time of these is told at the end. Ends with 1 when something got stuck, an error line
// came, or a new login shows another account.
//     bench_long_play [RUNS]
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <map>

#include "engine/core/main_loop.h"
#include "game/account/player_data.h"
#include "game/run/long_play_testing.h"

namespace {

constexpr int kRunsToWarmUp = 5;

double HeldMegabytes() {
    return double(::mallinfo2().uordblks + ::mallinfo2().hblkhd) / 1e6;
}

double ProcessorMilliseconds() {
    std::timespec time{};
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

std::map<std::string, double> s_longest;  // frame of each place, in milliseconds

void WatchFrames() {
    static double s_start;
    MainLoop::Add(eFrameWork::Deliver, [] { s_start = ProcessorMilliseconds(); });
    MainLoop::Add(eFrameWork::OutOfPicture, [] {
        const double spent = ProcessorMilliseconds() - s_start;
        if (spent < 2) return;
        double& longest = s_longest[LongPlay::Where()];
        longest = std::max(longest, spent);
    });
}

void TellLongestFrames() {
    constexpr std::size_t kTold = 8;
    std::vector<std::pair<double, std::string>> frames;
    for (const auto& [place, spent] : s_longest) frames.emplace_back(spent, place);
    std::sort(frames.rbegin(), frames.rend());
    std::printf("longest frames, without drawing:\n");
    for (std::size_t i = 0; i < std::min(kTold, frames.size()); ++i)
        std::printf("  %5.1f ms  %s\n", frames[i].first, frames[i].second.c_str());
}

bool Play(int runs) {
    WatchFrames();
    TestScene scene("new");
    LongPlay play(scene);
    const auto start = std::chrono::steady_clock::now();
    double early = 0;
    while (play.runs < runs) {
        if (!play.PlayRun()) return std::printf("stuck in run %d: %s\n", play.runs + 1, play.Where().c_str()), false;
        const int levels = play.Grow();
        scene.Run(5);  // the pages of the lobby are still being read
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
    TellLongestFrames();
    const std::string difference = play.CompareWithNewLogin();
    if (!difference.empty()) std::printf("a new login shows another account\n%s", difference.c_str());
    return difference.empty();
}

}  // namespace

int main(int count, char** arguments) {
    const bool whole = Play(count > 1 ? std::atoi(arguments[1]) : 30);
    return whole && !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed() ? 0 : 1;
}
