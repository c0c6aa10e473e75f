#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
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
    EXPECT_EQ(countHits(3.2f), 4) << "every 0.8 seconds";
    scene.Run(2);
    EXPECT_EQ(countHits(2), 0) << "they have gone";
}
