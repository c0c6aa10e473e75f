#include "game/account/open_water.h"

#include "data/json.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/test_scene_testing.h"

TEST(OpenWater, WhoTakesHisBestPrizeHasWonSomething) {
    TestScene scene("veteran");
    const struct {
        int furthest, nextPrize, step;
    } records[] = {{0, 6, 6}, {5, 6, 6}, {9, 12, 6}, {12, 18, 12}, {23, 24, 18}, {24, 24, 18}};
    for (const auto& record : records) {
        OpenWater::Remember(record.furthest, false);
        EXPECT_EQ(OpenWater::NextPrize(), record.nextPrize);
        EXPECT_FALSE(OpenWater::IsStep(record.step - 1)) << record.furthest;
        EXPECT_TRUE(OpenWater::IsStep(record.step)) << record.furthest;
    }
}

TEST(OpenWater, BossesGrowWithWhoComesBackAndNobodyElseDoes) {
    TestScene scene("veteran");
    StageManager& stage = StageManager::instance();
    const int chapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    const auto strengthAt = [&](int lamp) {
        stage.currentStageTableData = TableDataManager::instance().FindStageTableData(chapter, lamp, true);
        return stage.currentMonstrStandardHp();
    };
    const float crowd = strengthAt(5), boss = strengthAt(6), next = strengthAt(12), furthest = strengthAt(20);
    OpenWater::Remember(6, false);
    EXPECT_EQ(strengthAt(6), boss);
    OpenWater::Remember(20, false);
    EXPECT_EQ(strengthAt(5), crowd);
    EXPECT_GT(strengthAt(6), 5 * boss);
    EXPECT_GT(strengthAt(12), next);
    EXPECT_LT(strengthAt(12), furthest);
}

TEST(OpenWater, BeginsAnewWhenMoreRoadsLieBeforeIt) {
    TestScene scene("veteran");
    OpenWater::Remember(24, true);
    const int limit = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TableDataManager::OverrideGlobalConstants(Json::Object({{"ChaosChapterLimit", limit + 1}}));
    EXPECT_EQ(OpenWater::Furthest(), 0);
    EXPECT_EQ(OpenWater::Wins(), 0);
}
