#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

/// The card of the next boss hangs where the lesson was.
TEST(RoadSign, ItsLessonEndsWithTheFight) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kBeforeTheBoss = 3;
    VisitStage(scene, kBeforeTheBoss);
    const auto isShown = [] { return TestScene::IsShown("MultipleLineIndicator/Screen/Lesson"); };
    ASSERT_TRUE(scene.RunUntil(isShown, 3));
    ASSERT_TRUE(RoadPlayer(scene).PlayUntil([] { return GatePillar::IsShown(); }, 60));
    scene.Frames(2);
    EXPECT_FALSE(isShown());
}
