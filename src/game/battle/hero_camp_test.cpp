#include "game/battle/hero_camp.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

const Vec3 kCorner{-4, 0, -6};

/// Whether that boss makes it hot around the corner for somebody there, who steps aside all the time.
bool DrivesOut(const char* boss, float stepsAside) {
    constexpr float kLongest = 25;  // seconds
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", kCorner);
    scene.AddMonster(boss, {0, 0, 3});
    hero.EnableAI(false);
    float side = 1, since = 0;
    return scene.RunUntil(
        [&] {
            if ((since += 1 / 60.f) > 1) side = -side, since = 0;
            hero.transform().SetPosition(kCorner + kRight * side * stepsAside);
            hero.actorStatus->SetHpRatio(1);
            const auto isHot = [](const Vec3& way) { return HurtingGround::IsAt(kCorner + way); };
            return isHot(kRight) && isHot(-kRight) && isHot(kForward) && isHot(-kForward);
        },
        kLongest);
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
