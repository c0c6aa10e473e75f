/*
 * Checks how earlier results change the strength of a road. Losses make the newest road easier
 * until it is won, while older roads and fog are left alone; each remembered crossing of open
 * water makes its monsters stronger, but not those of ordinary roads.
 */
#include "game/account/lost_tries.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/run/road_player_testing.h"
#include "game/run/run_outcome.h"

TEST(LostTries, WearTheNewestRoadDownUntilItIsWon) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter;
    const auto wear = [&] {
        // Fog is switched off before each reading, because in fog the wear is 1 whatever was lost.
        player.chaosMode = false;
        return LostTries::Wear();
    };
    ASSERT_EQ(wear(), 1);
    RunOutcome{.clear = false}.Apply();
    EXPECT_EQ(LostTries::Wear(), 1) << "in its fog";
    const float once = wear();
    EXPECT_LT(once, 1);
    RunOutcome{.clear = false}.Apply();
    EXPECT_LT(wear(), once);
    // Only the selection moves back and forth here; the losses are still remembered when it
    // returns, so the win below has something to clear.
    --player.selectedChapter;
    EXPECT_EQ(wear(), 1) << "on an older road";
    ++player.selectedChapter;
    RunOutcome{.clear = true}.Apply();
    EXPECT_EQ(wear(), 1) << "on the next one";
}

TEST(OpenWater, IsHarderAfterEachCrossing) {
    TestScene scene("veteran");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    const float road = stage.currentMonstrStandardHp();
    OpenWater::Remember(24, true);
    EXPECT_EQ(stage.currentMonstrStandardHp(), road) << "roads stay as they are";
    // From this chapter on crossings count, and the one remembered above already does, hence more
    // than the road had.
    stage.playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    const float second = stage.currentMonstrStandardHp();
    EXPECT_GT(second, road);
    OpenWater::Remember(24, true);
    EXPECT_GT(stage.currentMonstrStandardHp(), second);
    EXPECT_GT(OpenWater::Pay(stage.playChapter), 1);
}
