// From the command to the lobby on screen, after the first start. The program itself runs, with drawing and sound;
// where there is no display it draws off screen.
#include <benchmark/benchmark.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <string>

namespace {

/// Starts the game and answers after how many seconds its loading screen has gone; below 0 when it ended before.
double SecondsToLobby(const std::string& game, const std::string& data) {
    const auto start = std::chrono::steady_clock::now();
    int pipe[2];
    if (::pipe(pipe) != 0) return -1;
    const pid_t child = ::fork();
    if (child == 0) {
        ::dup2(pipe[1], STDOUT_FILENO);
        ::dup2(pipe[1], STDERR_FILENO);
        ::execl(game.c_str(), game.c_str(), "--data", data.c_str(), nullptr);
        ::_exit(1);
    }
    ::close(pipe[1]);
    std::FILE* const log = ::fdopen(pipe[0], "r");
    double seconds = -1;
    for (char line[1000]; seconds < 0 && std::fgets(line, sizeof line, log);)
        if (std::strstr(line, "Loading Time"))
            seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    std::fclose(log);
    return seconds;
}

void CommandToLobby(benchmark::State& state) {
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "kestrand-bench-startup";
    const std::string game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrand";
    std::filesystem::remove_all(data);
    SecondsToLobby(game, data);  // the first start
    for (auto _ : state) {
        const double seconds = SecondsToLobby(game, data);
        if (seconds < 0) state.SkipWithError("the game ended before its lobby");
        state.SetIterationTime(std::max(seconds, 0.0));
    }
    std::filesystem::remove_all(data);
}

}  // namespace

BENCHMARK(CommandToLobby)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);
BENCHMARK_MAIN();
