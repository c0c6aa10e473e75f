/*
 * Sets the screen to 2560 by 1080, moves the camera to where it shows the most, and checks that
 * the sight lines through all four corners meet the water inside the bounds of its mesh.
 */
#include <algorithm>

#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/battle/custom_follow_camera.h"
#include "game/run/visit_testing.h"

// It ended within the picture where a window is wide, and that looked like a fault.
TEST(SeaPicture, FillsTheWidestWindowToItsCorners) {
    constexpr glm::ivec2 kWidest{2560, 1080};
    constexpr float kBesideBosses = -0.5f;  // the picture is widest there
    TestScene scene("fog");
    Screen::SetSizeWithoutWindow(kWidest);
    EnterRun(scene);
    CustomFollowCamera::instance().closer = kBesideBosses;
    scene.Run(2);
    const SceneObject* sea = TestScene::Find("Water");
    ASSERT_TRUE(sea);
    const MeshData& water = sea->Get<MeshRenderer>()->mesh()->data();
    for (const float x : {0.f, float(kWidest.x)})
        for (const float y : {0.f, float(kWidest.y)}) {
            const Ray sight = Camera::main()->ScreenPointToRay({x, y});
            // The factor is the distance along the sight line to the height of the water's top:
            // from height 10 with direction.y -0.5 and water at 0 it is (0 - 10) / -0.5 = 20.
            const Vec3 end = sight.origin + sight.direction * ((water.Max().y - sight.origin.y) / sight.direction.y);
            EXPECT_TRUE(end.x > water.Min().x && end.x < water.Max().x) << end.x;
            EXPECT_TRUE(end.z > water.Min().z && end.z < water.Max().z) << end.z;
        }
}
