#include "backend/random_play_testing.h"

namespace {

/// After every call the store holds exactly what the plain model says, whether or not the reply arrived.
void ComparePlay(const char* account, unsigned seed, int steps) {
    RandomPlay play;
    play.Start(account, seed);
    std::map<std::string, int> counts;
    for (int i = 0; i < steps; ++i) {
        const std::string step = play.Step();
        ++counts[step];
        const std::string difference = play.model.Compare(play.State());
        ASSERT_EQ(difference, "") << "seed " << seed << ", step " << i << ": " << step;
        ASSERT_FALSE(testing::Test::HasFailure()) << "seed " << seed << ", step " << i << ": " << step;
    }
    EXPECT_GT(counts.size(), 12u) << "nothing much happened";
}

}  // namespace

TEST(RandomPlay, OfANewPlayerEndsAsTheModelSays) {
    for (unsigned seed = 1; seed <= 4 && !HasFailure(); ++seed) ComparePlay("new", seed, 400);
}

TEST(RandomPlay, OfARichPlayerEndsAsTheModelSays) {
    for (unsigned seed = 1; seed <= 6 && !HasFailure(); ++seed) ComparePlay("rich", seed, 500);
}
