/*
 * Drives FelledRow through a test fight, checking its count, its one effect for many falls and its
 * smaller share of pieces in a crowd.
 */
#include "game/battle/felled_row.h"

#include "engine/core/scene.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_manager.h"

namespace {

int CountMoments() {
    int count = 0;
    for (const SceneObject* object : Scene::roots())
        count += object->activeSelf() && object->name.starts_with("ManyFall");
    return count;
}

}  // namespace

TEST(FelledRow, GoesOnUntilAPauseAndOnlyThreeAtOnceAreAMoment) {
    TestFight fight;
    BattleManager::instance();
    FelledRow& row = FelledRow::instance();
    // Half a second is less than the pause of 1.5 but more than the 0.2 of one moment, so the row
    // grows without an effect.
    for (int i = 1; i <= 4; ++i) {
        row.Add(Vec3(0));
        EXPECT_EQ(row.length(), i);
        fight.Run(0.5f);
    }
    EXPECT_EQ(CountMoments(), 0);
    fight.Run(2);
    // The third fall makes the effect; the fourth and fifth add to the row alone.
    for (int i = 0; i < 5; ++i) row.Add(Vec3(0));
    EXPECT_EQ(row.length(), 5);
    EXPECT_EQ(CountMoments(), 1);
}

// Pieces of the first hid the nine who still stood.
TEST(FelledRow, ThoseWhoFallAmidManyBreakIntoFewerPieces) {
    TestFight fight;
    BattleManager::instance();
    const float alone = FelledRow::instance().shareOfEach();
    // With nine standing the share is multiplied by 0.35, which is below half.
    for (int i = 0; i < 9; ++i) fight.AddMonster();
    EXPECT_LT(FelledRow::instance().shareOfEach(), alone / 2);
}
