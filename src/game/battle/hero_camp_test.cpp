#include "game/battle/hero_camp.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

const Vec3 kCorner{-4, 0, -6};

/// Whether that boss makes it hot around the corner for longer than a blow takes, for somebody there who steps aside
/// all the time.
bool DrivesOut(const char* boss, float stepsAside, float within = 25) {
    constexpr float kLasting = 2.2f;  // seconds
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", kCorner);
    scene.AddMonster(boss, {0, 0, 3});
    hero.EnableAI(false);
    float side = 1, since = 0;
    double hotSince = Time::now();
    return scene.RunUntil(
        [&] {
            if ((since += 1 / 60.f) > 1) side = -side, since = 0;
            hero.transform().SetPosition(kCorner + kRight * side * stepsAside);
            hero.actorStatus->SetHpRatio(1);
            const auto isHot = [](const Vec3& way) { return HurtingGround::IsAt(kCorner + way); };
            if (!isHot(kRight) || !isHot(-kRight) || !isHot(kForward) || !isHot(-kForward)) hotSince = Time::now();
            return Time::now() > hotSince + kLasting;
        },
        within);
}

}  // namespace

// Somebody stood in a corner, stepped out of what came and back again, and won.
TEST(HeroCamp, GetsTooHotWhereABossIsFoughtFromOneCorner) {
    for (const char* boss :
         {"ClockBoiler", "Gardener", "QuarterChime", "AnemoneChoir", "OldSong", "LastLetter", "Organist"}) {
        EXPECT_TRUE(DrivesOut(boss, 0.8f)) << boss;
        EXPECT_FALSE(DrivesOut(boss, 2.5f)) << boss << ": he walks about";
    }
}

// The Fire Hose and the Fire Rooster fell to somebody who stood beside them for a quarter of a minute.
TEST(HeroCamp, LastsOnlySecondsWithBossesOfTheFirstRoads) {
    constexpr float kWithin = 18;  // with his way there, and the time until one has seen it
    for (const char* boss :
         {"Scoop", "TollKeeper", "MotherNet", "DrumMajor", "BellDiver", "Undertow", "WalkingLight", "Strongbox",
          "GreatBollard", "Wildfire", "GreatScoop", "MothQueen", "GreatNet", "LongFuse", "GreatDiver"})
        EXPECT_TRUE(DrivesOut(boss, 0.8f, kWithin)) << boss;
}
