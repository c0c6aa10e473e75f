/*
 * Stages results on a road and measures, in shares of the screen or in the stage's metres, what
 * comes into the picture above the page. A test first walks onto a road, then may swap the cached
 * map under the id of the current stage, which is where the stage looks up its boss and its place.
 * Show, some frames and the measurements follow, and Leave comes last. The measurements find the
 * stage through the main camera, so they must be taken between Show and Leave.
 */
#include "game/run/result/result_stage.h"

#include <algorithm>
#include <set>
#include <vector>

#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/worn_tools.h"
#include "game/player_view_testing.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/visit_testing.h"

namespace {

// 9 by 16, the shape for which the stage's field of view is given. Divided by it, pixels become
// shares: (270, 720) is (0.5, 0.75) and lies in the picture, which begins at a height of 576.
constexpr glm::ivec2 kScreen{540, 960};

/// Above the page.
constexpr Area kPicture{{0, 0.6f}, {1, 1}};

/// Answers the lamp there, where any boss may have been.
int GoOntoRoad(TestScene& scene) {
    Screen::SetSizeWithoutWindow(kScreen);
    EnterRun(scene);
    OpenChapter(scene, 4, false);
    VisitStage(scene, 1);
    return StageManager::instance().playStage;
}

// One vertex within the picture is enough, even if something nearer covers it.
bool IsSeen(const SceneObject& thing) {
    std::vector<MeshRenderer*> parts;
    thing.GetAllInChildren(parts);
    return std::ranges::any_of(parts, [](const MeshRenderer* part) {
        return part->mesh() && std::ranges::any_of(part->mesh()->data().vertices, [&](const MeshVertex& vertex) {
                   const Vec3 point = part->transform().TransformPoint(vertex.position);
                   return kPicture.Contains(Vec2(Camera::main()->WorldToScreenPoint(point)) / Vec2(kScreen));
               });
    });
}

/// What stands in the sea there, and isn't the sea itself.
std::string FindLandmark(const SceneObject& place) {
    // Names are joined in the order of the children, so two places with the same things in sight
    // give equal strings. It stays empty if nothing is in sight.
    std::string landmark;
    for (const SceneObject* thing : place.children())
        if (thing->name != "AtSea" && thing->name != "Water" && IsSeen(*thing)) landmark += thing->name + ' ';
    return landmark;
}

}  // namespace

// The boss stood behind the hero, who hid his face, and ended at the upper edge.
TEST(ResultStage, HeroAndBossAreBothSeenAsAWhole) {
    TestScene scene("new");
    const int stage = GoOntoRoad(scene);
    for (const char* hero : {"Actor0104", "Actor1017", "Actor2116"})
        for (const char* map : {"BossBasin0OldBollard", "BossBasin3DrumMajor", "BossBasin7MothQueen",
                                "BossBasin9SaltAndPepper", "BossBasin11QuarterChime"}) {
            SCOPED_TRACE(std::string(hero) + " before " + map);
            // Must precede Show, which reads the map while it sets up the boss.
            StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(stage), map}}).Dump());
            ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, hero, true);
            // The figures are only scaled and moved apart in the first update after Show. The
            // other frames let their poses play on.
            scene.Frames(30);
            const SceneObject& place = *Camera::main()->object().parent();
            EXPECT_GT(ShareWithin(kPicture, *place.Find("Character")), 0.95f);
            EXPECT_GT(ShareWithin(kPicture, *place.Find("Boss")), 0.95f);
            const Vec3 face = place.Find("Character")->FindInTree("head")->transform.position();
            const Vec3 otherFace = place.Find("Boss")->transform.position();
            // The winner stands at 0.6, so with his head straight above his feet the boss's root
            // has to be left of -0.2.
            EXPECT_GT(face.x - otherFace.x, 0.8f) << "one hides the other";
            // Show overwrites the only reference to the stage. Without this the old one would stay
            // active beside the next.
            ResultStage::Leave();
        }
}

// The same quay stood behind whoever won, seven times in an evening.
TEST(ResultStage, WhatIsWonIsSeenBehindTheHero) {
    TestScene scene("new");
    const int stage = GoOntoRoad(scene);
    std::set<std::string> seen;
    for (const char* map : {"BossBasin2MotherNet", "Causeway3BellDiver", "BossBasin4WalkingLight",
                            "Causeway5GreatBollard", "BossBasin10Gardener", "BossBasin13OldSong"}) {
        StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(stage), map}}).Dump());
        ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, "Actor0201", true);
        scene.Frames(2);
        const SceneObject& place = *Camera::main()->object().parent()->FindInTree("Place");
        // The place of this map is put in during Show, below whatever the root already holds,
        // hence the last child.
        const std::string landmark = FindLandmark(*place.children().back());
        EXPECT_TRUE(!landmark.empty() && seen.insert(landmark).second) << map << ": " << landmark;
        ResultStage::Leave();
    }
}

// Hooks and staffs ended at the upper edge, hatchets at the right one.
TEST(ResultStage, WhatHeCarriesIsSeenAsAWhole) {
    TestScene scene("new");
    GoOntoRoad(scene);
    for (const auto& [hero, tool] :
         {std::pair("Actor0030", "Equip3401"), {"Actor1141", "Equip3401"}, {"Actor0211", "Equip0401"}}) {
        SCOPED_TRACE(std::string(hero) + " with " + tool);
        ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, hero, true);
        // Only after Show, which creates the tools that this changes.
        ResultStage::TryOn(*TableDataManager::instance().FindEquipTableData(tool));
        // A new tool starts larger than it will be and may reach out until then, so it is measured
        // late.
        scene.Frames(60);
        const WornTools* tools = Camera::main()->object().parent()->GetInChildren<WornTools>();
        EXPECT_GT(ShareWithin(kPicture, tools->object()), 0.99f);
        ResultStage::Leave();
    }
}

// Both smiled behind heaps of gold, above "beat you".
TEST(ResultStage, WhoIsBeatenSitsBeforeALargerVictor) {
    TestScene scene("new");
    const int stage = GoOntoRoad(scene);
    StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(stage), "BossBasin11Scoop"}}).Dump());
    const auto stand = [&](bool won) {
        ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, "Actor2116", won);
        scene.Frames(30);
        const SceneObject& place = *Camera::main()->object().parent();
        EXPECT_GT(ShareWithin(kPicture, *place.Find("Boss")), 0.95f);
        const float head = place.Find("Character")->FindInTree("head")->transform.position().y;
        const float boss = place.Find("Boss")->transform.localScale().y;
        ResultStage::Leave();
        return Vec2(head, boss);
    };
    const Vec2 winner = stand(true), beaten = stand(false);
    EXPECT_LT(beaten.x, 0.8f * winner.x);
    // The size is capped at 1.2 beside a winner and at 1.6 before the beaten, but height or
    // breadth may set a lower one. The test needs a boss who leaves room for the difference.
    EXPECT_GT(beaten.y, winner.y);
}

// Whoever fell saw the same blue wall after each road.
TEST(ResultStage, WhoFallsSitsInTheEveningOfThatRoad) {
    TestScene scene("new");
    Screen::SetSizeWithoutWindow(kScreen);
    EnterRun(scene);
    const auto evening = [&](int chapter) {
        OpenChapter(scene, chapter, false);
        VisitStage(scene, 1);
        ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, "Actor0201", false);
        scene.Frames(2);
        // Read before Leave, which gives the map its own air back.
        const Color sky = Environment::air.fogHigh;
        ResultStage::Leave();
        return sky;
    };
    const Color kelp = evening(10), tar = evening(15);
    // A lost stage takes 45 percent of the road's sky: from 0.1 towards 0.5 gives 0.28. A margin
    // of 0.03 here therefore asks for about 0.067 between the skies of the roads themselves.
    EXPECT_GT(tar.r - tar.g, kelp.r - kelp.g + 0.03f) << "fires there, a garden here";
}
