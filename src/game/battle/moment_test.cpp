/*
 * Plays moments in a running scene and follows the world's pace and the sun frame by frame. The
 * first test plays one effect twice, without foes and then among them; the second starts a real
 * ultimate in a fight and watches the light.
 */
#include "game/battle/moment.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/test_scene_testing.h"

namespace {

/// The slowest pace of the world in the next second.
float SlowestPace(TestScene& scene) {
    // Starts at the usual pace, so a second without any slowing yields exactly 1.
    float slowest = 1;
    for (float time = 0; time < 1; time += Time::kStep) {
        scene.Frames(1);
        slowest = std::min(slowest, Time::pace());
    }
    return slowest;
}

}  // namespace

TEST(Moments, SlowTheWorldOnlyWhenNobodyCanStrikeAnyMore) {
    TestScene scene("new");
    const Ref<SceneObject> effect = SceneObject::Create("Effect");
    // Switched off while it is being set up, because enabling it plays the moment with the values
    // it has then.
    effect->SetActive(false);
    auto* moment = effect->Add<Moment>();
    // Back at 1 after half a second, well within the second watched.
    moment->pace = Curve::Line({{0, 0.3f}, {0.4f, 0.3f}, {0.5f, 1}});
    moment->onlyWhenOver = true;
    effect->SetActive(true);
    EXPECT_NEAR(SlowestPace(scene), 0.3f, 0.01f);
    EXPECT_EQ(Time::pace(), 1) << "and only for a moment";

    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil(
        [] { return BattleManager::Exists() && BattleManager::instance().GetSpawnedMonsterCount() > 0; }, 60));
    // Only switching it on plays it, so it has to go off first.
    effect->SetActive(false);
    effect->SetActive(true);
    EXPECT_EQ(SlowestPace(scene), 1) << "somebody still fights";
}

// The picture went dark just when he had to see what was about to strike.
TEST(Moments, AnUltimateLeavesTheLightToTheFight) {
    TestScene scene("new");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil(
        [] { return BattleManager::Exists() && BattleManager::instance().GetSpawnedMonsterCount() > 0; }, 60));
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    // Read before the ultimate begins, as the measure for the darkest frame: from 1 it has to stay
    // above 0.8.
    const float usual = Environment::sun->intensity;
    ASSERT_TRUE(hero.actionController->PlayActionByActionName("Ultimate"));
    float darkest = usual;
    for (float time = 0; time < 1.5f; time += Time::kStep) {
        scene.Frames(1);
        darkest = std::min(darkest, Environment::sun->intensity);
    }
    EXPECT_GT(darkest, 0.8f * usual);
}
