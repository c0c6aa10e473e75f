#include "game/run/open_water.h"

#include "game/test_scene_testing.h"

TEST(OpenWater, WhoComesAsFarAsEverHasWonSomething) {
    TestScene scene("veteran");
    EXPECT_FALSE(OpenWater::IsStep(5)) << "before the first boss";
    EXPECT_TRUE(OpenWater::IsStep(6));
    OpenWater::Remember(9, false);
    EXPECT_FALSE(OpenWater::IsStep(8));
    EXPECT_TRUE(OpenWater::IsStep(9));
}
