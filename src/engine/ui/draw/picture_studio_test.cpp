#include "engine/ui/draw/picture_studio.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/graphics_device.h"

TEST(PictureStudio, DrawsWhoeverHadLeftBeforeHisTurnWhenHeComesBack) {
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 64, .height = 64, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";
    TestEngine engine;
    PictureStudio& studio = PictureStudio::instance();
    studio.Work();
    constexpr std::uint64_t kKey = 1;
    const Ref<SceneObject> gone = SceneObject::Create("Model");
    studio.Find(kKey, {gone});
    Destroy(gone);
    engine.Frames(1);
    studio.Work();
    const Sitting again{SceneObject::Create("Model")};
    studio.Find(kKey, again);
    for (int frame = 0; frame < 2; ++frame) {
        studio.Work();
        engine.Frames(1);
    }
    EXPECT_GE(studio.Find(kKey, again), 0);
    studio.Close();
}
