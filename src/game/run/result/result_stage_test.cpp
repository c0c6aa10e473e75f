#include "game/run/result/result_stage.h"

#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kScreen{540, 960};

/// How much of somebody is above the page and within the edges.
float PartInPicture(const SceneObject& figure) {
    constexpr float kPage = 0.6f;  // its upper edge
    std::vector<MeshRenderer*> parts;
    figure.GetAllInChildren(parts);
    int all = 0, seen = 0;
    for (const MeshRenderer* part : parts) {
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : part->mesh()->data().vertices) {
            const Vec2 place =
                Vec2(Camera::main()->WorldToScreenPoint(part->transform().TransformPoint(vertex.position))) /
                Vec2(kScreen);
            ++all;
            seen += place.x > 0 && place.x < 1 && place.y < 1 && place.y > kPage;
        }
    }
    return float(seen) / float(std::max(all, 1));
}

}  // namespace

// The boss stood behind the hero, who hid his face, and ended at the upper edge.
TEST(ResultStage, HeroAndBossAreBothSeenAsAWhole) {
    TestScene scene("new");
    Screen::SetSizeWithoutWindow(kScreen);
    EnterRun(scene);
    OpenChapter(scene, 4, false);
    VisitStage(scene, 1);
    const int stage = StageManager::instance().playStage;
    for (const char* hero : {"Actor0104", "Actor1017", "Actor2116"})
        for (const char* map : {"BossBasin0OldBollard", "BossBasin3DrumMajor", "BossBasin7MothQueen",
                                "BossBasin9SaltAndPepper", "BossBasin11QuarterChime"}) {
            SCOPED_TRACE(std::string(hero) + " before " + map);
            StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(stage), map}}).Dump());
            ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, hero, true);
            scene.Frames(30);
            const SceneObject& place = *Camera::main()->object().parent();
            EXPECT_GT(PartInPicture(*place.Find("Character")), 0.95f);
            EXPECT_GT(PartInPicture(*place.Find("Boss")), 0.95f);
            const Vec3 face = place.Find("Character")->FindInTree("head")->transform.position();
            const Vec3 otherFace = place.Find("Boss")->transform.position();
            EXPECT_GT(face.x - otherFace.x, 0.8f) << "one hides the other";
            ResultStage::Leave();
        }
}
