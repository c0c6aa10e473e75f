/*
 * Plays a looping clip while its output comes, goes and comes again, and checks that it is heard
 * each time though `Play` is called once. The output is a file that the driver writes, so a folder
 * and a limit on file size do the plugging, and reading the file back does the hearing. After each
 * change engine frames run until it shows, or the wait gives up.
 */
#include "engine/audio/sound_device.h"

#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <thread>

#include "engine/audio/sound_source.h"
#include "engine/core/engine_testing.h"

namespace {

// The driver that writes into a file stands in for headphones: where its folder is missing there are none, and where
// the file may not grow they have been pulled out.
class Headphones {
public:
    Headphones() {
        // A write beyond the size limit raises this signal, which would end the process; ignored,
        // it leaves a failed write.
        std::signal(SIGXFSZ, SIG_IGN);
        std::filesystem::create_directories(_folder);
        std::filesystem::remove_all(_folder / "plug");
        std::ofstream(_folder / "alsoft.conf") << "[wave]\nfile = " << (_folder / "plug/heard.wav").string() << '\n';
        ::setenv("ALSOFT_CONF", (_folder / "alsoft.conf").c_str(), 1);
        ::setenv("ALSOFT_DRIVERS", "wave", 1);
    }
    ~Headphones() {
        SetLimit(RLIM_INFINITY);
        std::filesystem::remove_all(_folder);
    }
    Headphones(const Headphones&) = delete;

    void PlugIn() const {
        SetLimit(RLIM_INFINITY);
        std::filesystem::create_directories(_folder / "plug");
    }
    void PullOut() const {
        // The limit comes first, so that the open file cannot grow while its folder goes. The
        // rename takes the path away in one step, before the deletion.
        SetLimit(1);
        std::filesystem::rename(_folder / "plug", _folder / "pulled");
        std::filesystem::remove_all(_folder / "pulled");
    }
    bool AreHeard() const {
        std::ifstream file(_folder / "plug/heard.wav", std::ios::binary);
        // The header is not 0 even in silence, so it is skipped. A missing file ends at once and
        // counts as unheard.
        constexpr int kHeader = 128;
        file.seekg(kHeader);
        return std::any_of(std::istreambuf_iterator<char>(file), {}, [](char sample) { return sample != 0; });
    }

private:
    static void SetLimit(rlim_t bytes) {
        rlimit limit{};
        ::getrlimit(RLIMIT_FSIZE, &limit);
        // Only the soft limit moves: an ordinary process could not raise a lowered hard one again.
        limit.rlim_cur = bytes;
        ::setrlimit(RLIMIT_FSIZE, &limit);
    }

    std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("kestrand headphones " + std::to_string(::getpid()));
};

bool PlayUntil(TestEngine& engine, const std::function<bool()>& isDone) {
    using namespace std::chrono;
    for (const auto begin = steady_clock::now(); steady_clock::now() - begin < 20s;) {
        engine.Frames(1);
        if (isDone()) return true;
        std::this_thread::sleep_for(2ms);
    }
    return false;
}

[[noreturn]] void PlugInPullOutAndPlugIn() {
    {
        // Declared before the engine, so it outlives it. Both are gone before `std::exit`, which
        // destroys no locals.
        const Headphones headphones;
        TestEngine engine;
        auto clip = std::make_shared<SoundClip>();
        clip->recipe.layers.emplace_back();
        clip->recipe.layers[0].decay = 0.5f;
        SoundSource* music = SceneObject::Create("Music")->Add<SoundSource>();
        music->clip = clip;
        music->loop = true;
        music->Play();
        const auto areHeard = [&] { return headphones.AreHeard(); };
        const auto isSilent = [&] {
            int voice = 0;
            return SoundDevice::Start(clip, {}, voice) == SoundDevice::eStart::Silent;
        };

        SoundDevice::Open();
        // While a device is being opened `Start` answers `NotYet`, so this waits until the first
        // try has failed.
        EXPECT_TRUE(PlayUntil(engine, isSilent));
        headphones.PlugIn();
        EXPECT_TRUE(PlayUntil(engine, areHeard)) << "they came later than the game";
        headphones.PullOut();
        EXPECT_TRUE(PlayUntil(engine, isSilent));
        headphones.PlugIn();
        EXPECT_TRUE(PlayUntil(engine, areHeard)) << "they came back";
        SoundDevice::Close();
    }
    std::exit(testing::Test::HasFailure());
}

}  // namespace

TEST(SoundDevice, MusicComesBackWithTheHeadphones) {
    // Drivers are chosen once for each process, so this takes one of its own.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(PlugInPullOutAndPlugIn(), testing::ExitedWithCode(0), "");
}
