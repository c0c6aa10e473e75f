/*
 * Renders the first lamp of each of 17 roads offscreen and measures colors in the picture. Every
 * road gets a fresh scene; only the painter and the floor color of the road before are carried
 * over. The floor must differ enough from that color, and each kind of foe must stand out in
 * color. Without a graphics device the test is skipped.
 */
#include <set>

#include "engine/core/scene_object.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/screen.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sight_testing.h"
#include "game/run/visit_testing.h"

/// Straw and brass on brown boards, dark clocks on dark stone: each had a line around him, and was overlooked.
/// Two roads in a row led over blue-green stone, and nobody knew which one he was on.
TEST(FoeColors, AreNotThoseOfTheFloorAndThatIsNotTheOneOfTheRoadBefore) {
    constexpr glm::ivec2 kSize(540, 960);
    constexpr float kSame = 0.4f, kSameFloor = 0.3f;
    constexpr int kRoads = 17;
    std::string error;
    const auto device = GraphicsDevice::Open({.width = kSize.x, .height = kSize.y, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here: " << error;
    FramePainter painter;
    // Black stands in for a road before the first, so the floor of road 1 must differ from black.
    Vec3 floorBefore(0);
    for (int chapter = 1; chapter <= kRoads; ++chapter) {
        TestScene scene("new");
        Screen::SetSizeWithoutWindow(kSize);
        EnterRun(scene);
        OpenChapter(scene, chapter, false);
        VisitStage(scene, 1);
        BattleInstanceManager::instance().playerActor->EnableAI(false);
        scene.Frames(60);
        const Vec3 floor = MeasureFloor(painter);
        EXPECT_GT(Length(floor - floorBefore), kSameFloor) << "between the roads " << chapter - 1 << " and " << chapter;
        floorBefore = floor;
        std::set<std::string> kinds;
        for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
            kinds.insert(foe->actorId);
        // Without foes the loop below would check nothing and still pass.
        EXPECT_FALSE(kinds.empty());
        for (const std::string& kind : kinds) {
            // IsAnyFoe comes first, so that the parent is looked up only for renderers that belong
            // to a foe.
            const auto isOfKind = [&](const Renderer& renderer) {
                return IsAnyFoe(renderer) && renderer.object().GetInParents<MonsterActor>()->actorId == kind;
            };
            const Appearance looks = MeasureAppearance(painter, isOfKind, 1);
            // A kind with negative prominence is left unchecked instead of failing.
            if (looks.prominence >= 0) EXPECT_GT(looks.color, kSame) << kind << " on road " << chapter;
        }
    }
}
