/*
 * Plays a new account through stages 1, 2 and 3 in turn, with at most 60 seconds of the game for
 * each.
 */
#include "game/shell/start/main_scene_builder.h"
#include "game/stage/road_player_testing.h"
#include "game/stage/stage_manager.h"
#include "game/state/player_data.h"

TEST(Run, TheFirstRoadIsWalkedWithAFinger) {
    TestScene scene("new");
    RoadPlayer player(scene);
    for (int stage = 1; stage <= 3; ++stage)
        ASSERT_TRUE(player.PlayUntil([&] { return StageManager::instance().playStage == stage; }, 60))
            << "on the way to stage " << stage;
}
