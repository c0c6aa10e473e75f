/*
 * Walks a hero through a pair of portals: waiting too briefly, waiting long enough, and stepping
 * back onto the one just used.
 */
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/player_actor.h"

/// They are open in the order in which somebody waits at them, and for one step through.
TEST(Portal, OpensForWhoeverWaitsBesideItAndLeadsToTheOtherSide) {
    BattleScene scene;
    constexpr Vec3 kNear(-5.5f, 0, -4), kBesideNear(-5.5f, 0, -5.6f), kBesideFar(5.5f, 0, 6.1f);
    PlayerActor& hero = scene.AddHero("Actor0201", kBesideNear);
    Instantiate(LoadNow("PortalsTuningFork"), Vec3(0), kNoRotation);
    const auto stepOnto = [&](const Vec3& place) {
        hero.transform().SetPosition(place);
        // A few frames, so that an open trigger would have time to carry him off before his
        // position is read.
        scene.Frames(3);
        return Flat(hero.transform().position());
    };
    const auto isAt = [](const Vec3& position, const Vec3& place) { return Length(position - place) < 0.5f; };

    // Short of the default fillGaugeTime of 3, so leaving now has to lose the progress.
    scene.Run(2.8f);
    EXPECT_TRUE(isAt(stepOnto(kNear - 3.f * kRight), kNear - 3.f * kRight));
    EXPECT_TRUE(isAt(stepOnto(kNear), kNear)) << "he went away too soon: it begins anew";
    // Covers the default 3 seconds of filling and the 0.2 of opening.
    scene.Run(3.4f);
    EXPECT_TRUE(isAt(Flat(hero.transform().position()), kBesideFar));
    scene.Frames(30);
    EXPECT_TRUE(isAt(stepOnto(kNear), kNear)) << "it has closed behind him";
}
