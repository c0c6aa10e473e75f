/*
 * Lives one seeded life per account: up to five rounds of 150 deeds, each followed by the four
 * checks, ending early once a round has failed.
 */
#include "game/random_life_testing.h"

class RandomLifeOf : public testing::TestWithParam<std::string> {};

/// `--gtest_random_seed` tells of other lives.
TEST_P(RandomLifeOf, IsNeverLockedOutAndLosesNothing) {
    // The beginner stands for the scene's empty account name.
    TestScene scene(GetParam() == "beginner" ? "" : GetParam());
    RandomLife life(scene, GTEST_FLAG_GET(random_seed));
    for (int part = 0; part < 5 && !HasFailure(); ++part) {
        life.Live(150);
        life.ExpectAWayOn();
        life.ExpectTheRunGoesOn();
        life.ExpectTheRoadLeadsOn();
        life.ExpectTheSameAfterANewLogin();
    }
}

INSTANTIATE_TEST_SUITE_P(Accounts, RandomLifeOf, testing::Values("beginner", "loft", "thinfog", "fog", "veteran"),
                         [](const auto& info) { return info.param; });
