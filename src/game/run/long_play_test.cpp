#include "game/run/long_play_testing.h"

#include <filesystem>

#include "data/utc_time.h"

/// Lost or won, each run leads back to a lobby from which the next one starts, and nothing of it is only on the device.
TEST(LongPlay, RunsFollowEachOtherAndANewLoginShowsTheSameAccount) {
    TestScene scene("loft");
    LongPlay play(scene);
    int levels = 0;
    while (play.runs < 3) {
        ASSERT_TRUE(play.PlayRun()) << "stuck after " << play.runs << " runs: " << play.Where();
        levels += play.Grow();
    }
    EXPECT_GT(levels, 0);
    EXPECT_EQ(play.CompareWithNewLogin(), "");
}

TEST(LongPlay, ALifeInAFolderGoesOnTheDayAfterItEnded) {
    std::string folder = (std::filesystem::temp_directory_path() / "kestrand-XXXXXX").string();
    ASSERT_TRUE(::mkdtemp(folder.data()));
    folder += "/";
    std::int64_t ended = 0;
    {
        TestScene scene(folder);
        ended = scene.now += 3000 * kDay;  // beyond the calendar of the device
    }
    {
        TestScene scene(folder);
        EXPECT_GE(scene.now, ended + kDay - kSecond);
    }
    std::filesystem::remove_all(folder);
}
