/*
 * Throws monsters in a simulated battle and measures how far they have moved. Where a distance is
 * measured the foe's AI is off, so that its own steps do not count, and the scene runs before the
 * blow for it to stop and after it for the push to fade. The last test leaves the AI on, because
 * the foe has to begin an attack by itself.
 */
#include "game/battle/thrown_back.h"

#include "game/battle/action_controller.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// How much further from him it stands after a blow, in metres.
float WayOf(BattleScene& scene, const PlayerActor& hero, MonsterActor& foe, float share) {
    foe.EnableAI(false);
    scene.Run(0.3f);  // it has come to a stop
    const auto distance = [&] { return Length(Flat(foe.transform().position() - hero.transform().position())); };
    const float before = distance();
    ThrownBack::instance().Throw(foe, hero, share);
    // By then exp(-6.6), less than 0.002 of the starting velocity, would be left, so the push is
    // over.
    scene.Run(0.6f);
    return distance() - before;
}

}  // namespace

TEST(ThrownBack, HarderBlowsThrowFurtherButNobodyOutOfReach) {
    struct Case {
        const char* hero;
        const char* foe;
        float distance, share, least, most;
    };
    // The bounds lie around what Throw works out: 0.63 m for a share of 0.2 and 1.2 m for a full
    // one. The rows of Actor2103 differ only in distance: at 1.6 m there is still some room within
    // reach, at 2.3 m none. The last foe must not move at all.
    constexpr Case kCases[] = {
        {"Actor0201", "Puddle", 3, 0.2f, 0.45f, 0.8f},    {"Actor0201", "Puddle", 3, 1, 0.9f, 1.3f},
        {"Actor2103", "Puddle", 1.6f, 1, 0.1f, 0.5f},     {"Actor2103", "Puddle", 2.3f, 1, -0.05f, 0.05f},
        {"Actor0201", "OldBollard", 4, 1, -0.05f, 0.05f},
    };
    for (const Case& one : kCases) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(one.hero);
        // With no range known, RoomWithinReach would fall back on 9 m and the rows of Actor2103
        // would not be limited.
        scene.Frames(2);  // he knows his reach by then
        hero.EnableAI(false);
        const float way = WayOf(scene, hero, scene.AddMonster(one.foe, {0, 0, one.distance}), one.share);
        EXPECT_GT(way, one.least) << one.foe << " by " << one.hero << " at " << one.distance;
        EXPECT_LT(way, one.most) << one.foe << " by " << one.hero << " at " << one.distance;
    }
}

TEST(ThrownBack, AHailThrowsNoFurtherThanItsHardestBlow) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor& foe = scene.AddMonster("Puddle", {0, 0, 2});
    foe.EnableAI(false);
    scene.Run(0.3f);
    const float before = foe.transform().position().z;
    // Each blow asks for 0.45 + 0.09 = 0.54 m. Eight of them added up would make 4.32 m, far over
    // the bound.
    for (int i = 0; i < 8; ++i) ThrownBack::instance().Throw(foe, hero, 0.1f);
    scene.Run(0.6f);
    EXPECT_LT(foe.transform().position().z - before, 0.8f);
}

// Its red ground lies where it struck from.
TEST(ThrownBack, WhoIsAboutToStrikeStays) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor& foe =
        scene.AddMonster("Puddle", {0, 0, 2}, R"({ "type": "MeState", "state": "Attack", "EndTime": 0.9 })");
    const auto strikes = [&] { return foe.actionController->mecanimState->IsState(eMecanimState::Attack); };
    ASSERT_TRUE(scene.RunUntil(strikes, 10));
    const Vec3 before = foe.transform().position();
    ThrownBack::instance().Throw(foe, hero, 1);
    // A full throw would have covered 1.2 * (1 - exp(-1.1)), about 0.8 m, in this time, so 0.1 m
    // tells staying from flying.
    scene.Run(0.1f);
    EXPECT_LT(Length(foe.transform().position() - before), 0.1f);
}
