/*
 * Checks from which lamp on a walk counts as a step, and that the record belongs to one chapter
 * limit.
 */
#include "game/run/open_water.h"

#include "data/json.h"
#include "game/basics/table_data_manager.h"
#include "game/test_scene_testing.h"

TEST(OpenWater, WhoComesAsFarAsEverHasWonSomething) {
    TestScene scene("veteran");
    EXPECT_FALSE(OpenWater::IsStep(5)) << "before the first boss";
    EXPECT_TRUE(OpenWater::IsStep(6));
    OpenWater::Remember(9, false);
    // The record of 9 has now taken the place of the least count of 6, so 8 no longer suffices.
    EXPECT_FALSE(OpenWater::IsStep(8));
    EXPECT_TRUE(OpenWater::IsStep(9));
}

TEST(OpenWater, BeginsAnewWhenMoreRoadsLieBeforeIt) {
    TestScene scene("veteran");
    OpenWater::Remember(24, true);
    const int limit = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    // The limit is part of the settings key, so the 24 lamps and the win are no longer found and
    // both read as 0.
    TableDataManager::OverrideGlobalConstants(Json::Object({{"ChaosChapterLimit", limit + 1}}));
    EXPECT_EQ(OpenWater::Furthest(), 0);
    EXPECT_EQ(OpenWater::Wins(), 0);
}
