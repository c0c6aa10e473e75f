#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kScreen{540, 960};

MonsterActor* Boss() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->bossMonster) return monster.Get();
    return nullptr;
}

/// So much of him is under his own gauge or beyond the edges.
float PartOutOfPicture(const MonsterActor& boss) {
    constexpr float kGauge = 0.86f;  // its lower edge
    std::vector<MeshRenderer*> parts;
    boss.object().GetAllInChildren(parts);
    int all = 0, out = 0;
    for (const MeshRenderer* part : parts) {
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : part->mesh()->data().vertices) {
            const Vec2 place =
                Vec2(Camera::main()->WorldToScreenPoint(part->transform().TransformPoint(vertex.position))) /
                Vec2(kScreen);
            ++all;
            out += place.x < 0 || place.x > 1 || place.y > kGauge;
        }
    }
    return float(out) / float(std::max(all, 1));
}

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
        hero.EnableAI(false);
        const Vec3 waits = Boss()->transform().position();
        const struct {
            Vec3 hero, boss;
        } kCases[] = {{{0, 0, -9}, waits}, {{-4, 0, -8}, waits}, {{4, 0, 0}, {-3, 0, 2}}, {{-4, 0, -3}, {3, 0, 4}}};
        for (const auto& test : kCases) {
            hero.transform().SetPosition(test.hero);
            Boss()->transform().SetPosition(test.boss);
            scene.Run(2.5f);
            EXPECT_LT(PartOutOfPicture(*Boss()), 0.08f) << "hero at " << test.hero.x << ", " << test.hero.z;
            const Vec3 place = Camera::main()->WorldToScreenPoint(hero.transform().position());
            EXPECT_TRUE(place.x > 20 && place.x < float(kScreen.x) - 20 && place.y > 100) << place.x << ", " << place.y;
        }
    }
}
