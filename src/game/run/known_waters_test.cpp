#include "engine/ui/widgets/text.h"
#include "game/account/open_water.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

/// Nobody loses gold by having been far out: what the boss kept lies in the room before him.
TEST(KnownWaters, OneRoomLightsAndPaysForItsNeighbours) {
    float gold[2];
    for (const bool isKnown : {false, true}) {
        TestScene scene("sea");
        if (isKnown) OpenWater::Remember(23, "");
        EnterRun(scene);
        VisitStage(scene, 4);
        RoadPlayer player(scene);
        ASSERT_TRUE(player.PlayUntil(&GatePillar::IsShown, 90));
        EXPECT_EQ(GatePillar::instance().floorText->text, isKnown ? "6" : "4");
        EXPECT_EQ(StageManager::instance().NextStage(), isKnown ? 7 : 5);
        gold[isKnown] = DropManager::instance().GetStackedFloatDropGold();
    }
    EXPECT_GT(gold[true], 2 * gold[false]);
}
