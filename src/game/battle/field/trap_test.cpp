/*
 * Checks the timing of steam vents by watching the hero's HP while scene time runs. A hit is seen
 * as a drop from one frame to the next. One test follows two vents side by side from warning to
 * end, the other ends a vent before its time.
 */
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/player_actor.h"

/// Vents warn before they hurt, and two of them hurt no more often than one.
TEST(Trap, HurtsWhoStaysInItAgainAndAgain) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    for (const float side : {-0.3f, 0.3f}) Instantiate(LoadNow("SteamVent"), {side, 0, 0}, kNoRotation);
    const auto countHits = [&](float seconds) {
        int hits = 0;
        float before = hero.actorStatus->GetHP();
        for (const double end = Time::now() + seconds; Time::now() < end; scene.Frames(1)) {
            const float now = hero.actorStatus->GetHP();
            if (now < before) ++hits;
            before = now;
        }
        return hits;
    };
    EXPECT_EQ(countHits(1), 0);
    // 3.2 seconds at one hit per 0.8 make 4; counted for each vent alone it would be 8.
    EXPECT_EQ(countHits(3.2f), 4) << "every 0.8 seconds";
    scene.Run(2);
    EXPECT_EQ(countHits(2), 0) << "they have gone";
}

// Red ground lay there long after the boss had fallen.
TEST(Trap, GoesWhenTheFightIsOver) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    // At 0.4 seconds the vent still warns, at 2 it already hurts.
    for (const float age : {0.4f, 2.f}) {
        const Ref<SceneObject> vent = Instantiate(LoadNow("SteamVent"), Vec3(0), kNoRotation);
        scene.Run(age);
        const float hp = hero.actorStatus->GetHP();
        NodeWarTrap::EndAll();
        scene.Run(0.7f);
        EXPECT_FALSE(vent->activeSelf()) << age;
        EXPECT_EQ(hero.actorStatus->GetHP(), hp) << age;
    }
}
