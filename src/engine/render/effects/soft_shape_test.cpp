/*
 * Draws three shapes that face the camera into a list and reads back the order of the finished
 * quads.
 */
#include "engine/render/effects/soft_shape.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"

// A shot that flies behind the sparks of a great blow has to be seen all the same.
TEST(SoftShape, LiesAboveWhatIsNearerIfItsOrderSaysSo) {
    TestEngine engine;
    const Ref<Camera> camera = SceneObject::Create("Camera")->Add<Camera>();
    const auto shape = [](float depth, int order) {
        SoftShape& one = *SceneObject::Create("Shape")->Add<SoftShape>();
        one.transform().SetPosition({0, 0, depth});
        one.facesCamera = true;
        one.order = order;
        return Ref<SoftShape>(one);
    };
    // The shot lies between the other two and is drawn first, so neither depth nor the order of
    // calls would put it last.
    const Ref<SoftShape> shot = shape(12, 1), spark = shape(8, 0), farther = shape(15, 0);
    DrawList list;
    const CameraView view = camera->View({540, 960});
    for (const Ref<SoftShape>& one : {shot, spark, farther}) one->Draw(list, view);
    list.Finish();
    ASSERT_EQ(list.quads().size(), 3u);
    // Those of order 0 run from far to near, 15 before 8, and the shot at 12 comes after both.
    EXPECT_EQ(list.quads()[0].center.z, 15);
    EXPECT_EQ(list.quads()[1].center.z, 8);
    EXPECT_EQ(list.quads()[2].center.z, 12);
}
