#include "game/run/long_play_testing.h"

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
