#include "engine/render/scene/camera.h"

#include "engine/core/engine_testing.h"

// What is touched on the screen is what is hit in the world, also above and beside the middle.
TEST(Camera, RaysGoThroughThePixelsWherePointsAreSeen) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Camera");
    Camera& camera = *object->Add<Camera>();
    object->transform.SetPose({2, 20, -15}, Euler(44, 20, 0));
    for (const Vec3& point : {Vec3(0, 0, 6), Vec3(5, 1, 9), Vec3(-1, 0, 2)}) {
        const Vec3 seen = camera.WorldToScreenPoint(point);
        const Ray ray = camera.ScreenPointToRay(Vec2(seen));
        EXPECT_NEAR(Length(glm::cross(point - ray.origin, ray.direction)), 0, 1e-3f);
        // The picture agrees with the rays.
        const Vec4 clip = camera.View({540, 960}).viewProjection * Vec4(point, 1);
        EXPECT_NEAR((clip.x / clip.w * 0.5f + 0.5f) * 540, seen.x, 0.05f);
        EXPECT_NEAR((clip.y / clip.w * 0.5f + 0.5f) * 960, seen.y, 0.05f);
    }
    EXPECT_LT(camera.WorldToScreenPoint({2, 20, -30}).z, 0);
    EXPECT_GT(camera.WorldToScreenPoint(object->transform.TransformPoint({1, 0, 9})).x, 270);
}
