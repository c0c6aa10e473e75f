#include "game/account/open_water.h"

#include "data/json.h"
#include "game/basics/table_data_manager.h"
#include "game/test_scene_testing.h"

TEST(OpenWater, WhoTakesHisBestPrizeHasWonSomething) {
    TestScene scene("veteran");
    const struct {
        int furthest, nextPrize, step;
    } records[] = {{0, 6, 6}, {5, 6, 6}, {9, 12, 6}, {12, 18, 12}, {23, 24, 18}, {24, 30, 24}, {36, 36, 30}};
    for (const auto& record : records) {
        OpenWater::Remember(record.furthest, false);
        EXPECT_EQ(OpenWater::NextPrize(), record.nextPrize);
        EXPECT_FALSE(OpenWater::IsStep(record.step - 1)) << record.furthest;
        EXPECT_TRUE(OpenWater::IsStep(record.step)) << record.furthest;
    }
}

TEST(OpenWater, BeginsAnewWhenMoreRoadsLieBeforeIt) {
    TestScene scene("veteran");
    OpenWater::Remember(24, true);
    const int limit = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TableDataManager::OverrideGlobalConstants(Json::Object({{"ChaosChapterLimit", limit + 1}}));
    EXPECT_EQ(OpenWater::Furthest(), 0);
    EXPECT_EQ(OpenWater::Wins(), 0);
}
