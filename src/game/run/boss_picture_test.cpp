/*
 * Checks that the camera keeps both fighters in view on an upright screen. On three boss maps the
 * AI of boss and hero is switched off, both are put at chosen places, and after a pause the test
 * measures how much of the boss lies in the free part of the screen and where the hero stands.
 */
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/player_view_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kScreen{540, 960};

MonsterActor* Boss() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->bossMonster) return monster.Get();
    return nullptr;
}

/// Below his own gauge.
constexpr Area kFree{{0, -1}, {1, 0.86f}};
// The area above reaches far below the lower edge, so it judges only the top and the sides; this
// one adds the lower limit, a fifth of the height or 192 of 960 pixels.
constexpr Area kAboveTheThumb{{0, 0.2f}, {1, 1}};

}  // namespace

// One stood half under his own gauge, another was cut off while the hero fought at the other side.
TEST(BossPicture, HoldsHimAsAWholeWhereverTheHeroStands) {
    TestScene scene("fog");
    Screen::SetSizeWithoutWindow(kScreen);
    EnterRun(scene);
    OpenChapter(scene, 11, false);
    for (const char* map : {"Causeway2TollKeeper", "BossBasin11ClockBoiler", "Causeway12MadamCoral"}) {
        SCOPED_TRACE(map);
        constexpr int kBossStage = 4;
        VisitMap(scene, map, kBossStage);
        ASSERT_TRUE(scene.RunUntil([] { return Boss(); }, 5));
        Boss()->EnableAI(false);  // he stays where he waits
        ArmHero(*StageManager::instance().currentStageTableData, 100);
        scene.Run(3);
        PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        // Without this he would walk off from the places he is given below.
        hero.EnableAI(false);
        const Vec3 waits = Boss()->transform().position();
        // The first two cases leave the boss where he waits and move only the hero; the others set
        // both, in part with the boss nearer to the lower edge than the hero.
        const struct {
            Vec3 hero, boss;
        } kCases[] = {{{0, 0, -9}, waits},      {{-4, 0, -8}, waits},          {{4, 0, 0}, {-3, 0, 2}},
                      {{-4, 0, -3}, {3, 0, 4}}, {{4.5f, 0, 4}, {1.5f, 0, -1}}, {{-4.5f, 0, 4}, {-1, 0, -0.5f}}};
        for (const auto& test : kCases) {
            hero.transform().SetPosition(test.hero);
            Boss()->transform().SetPosition(test.boss);
            // The view needs time to follow the sudden change of places before it can be judged.
            scene.Run(2.5f);
            EXPECT_GT(ShareWithin(kFree, Boss()->object()), 0.92f) << "hero at " << test.hero.x << ", " << test.hero.z;
            EXPECT_GT(ShareWithin(kAboveTheThumb, Boss()->object()), 0.85f) << test.hero.x << ", " << test.hero.z;
            const Vec3 place = Camera::main()->WorldToScreenPoint(hero.transform().position());
            constexpr float kWhole = 80;  // pixels, with what he holds
            // On a screen 540 wide, x has to lie between 80 and 460, so that he is not cut off at
            // the sides.
            EXPECT_TRUE(place.x > kWhole && place.x < float(kScreen.x) - kWhole && place.y > 100)
                << place.x << ", " << place.y;
        }
    }
}
