/*
 * Runs the studio on a small offscreen device and skips where none can be opened. The studio is a
 * single object that outlives each test, so every test closes it while its own device is still
 * there. Requests are made through Find, a Sprite or an Image, and calls of Work alternate with
 * engine frames, because guests are seated in one call and drawn in a later one.
 */
#include "engine/ui/draw/picture_studio.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/graphics_device.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"

TEST(PictureStudio, DrawsWhoeverHadLeftBeforeHisTurnWhenHeComesBack) {
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 64, .height = 64, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";
    TestEngine engine;
    PictureStudio& studio = PictureStudio::instance();
    // Work drops all requests when it meets another context, so it runs once before the first
    // Find.
    studio.Work();
    constexpr std::uint64_t kKey = 1;
    const Ref<SceneObject> gone = SceneObject::Create("Model");
    studio.Find(kKey, {.model = gone});
    Destroy(gone);
    engine.Frames(1);
    // Finds the model gone and frees the key. If the key stayed, the second Find would queue
    // nothing and return -1 for good.
    studio.Work();
    const Sitting again{.model = SceneObject::Create("Model")};
    studio.Find(kKey, again);
    // The first round seats the model, the second draws it.
    for (int frame = 0; frame < 2; ++frame) {
        studio.Work();
        engine.Frames(1);
    }
    EXPECT_GE(studio.Find(kKey, again), 0);
    studio.Close();
}

TEST(PictureStudio, AMeshSitsWithoutAModel) {
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 64, .height = 64, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";
    TestEngine engine;
    Json recipe;
    ASSERT_TRUE(Json::Parse(R"({ "ball": 1 })", recipe));
    Sprite sprite;
    sprite.mesh = Mesh::FromRecipe(recipe, error);
    ASSERT_TRUE(sprite.mesh) << error;
    PictureStudio::instance().Work();
    // Asking is also what queues the picture.
    EXPECT_FALSE(sprite.IsThere());
    for (int frame = 0; frame < 2; ++frame) {
        PictureStudio::instance().Work();
        engine.Frames(1);
    }
    EXPECT_TRUE(sprite.IsThere());
    PictureStudio::instance().Close();
}

// On a slow machine a face leapt into a card that somebody was reading.
TEST(PictureStudio, APictureThatWasMissedComesSoftly) {
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 64, .height = 64, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";
    // With 20, Work runs at frames 0, 20, 40 and so on, so the picture cannot be there before
    // frame 20.
    for (const int framesOfWork : {1, 20}) {  // a slow machine draws it later
        TestEngine engine;
        const Ref<SceneObject> card = SceneObject::Create("Card");
        card->Add<Rect>()->SetSize({100, 100});
        Image& face = *card->Add<Image>();
        const auto sprite = std::make_shared<Sprite>();
        sprite->model = SceneObject::Create("Model");
        face.sprite = sprite;
        std::vector<float> seen;
        for (int frame = 0; frame < 90; ++frame) {
            face.Refresh();
            if (!face.quads().empty()) seen.push_back(face.quads()[0].top.a);
            if (frame % framesOfWork == 0) PictureStudio::instance().Work();
            engine.Frames(1);
        }
        ASSERT_FALSE(seen.empty());
        // The first visible alpha is low only for the late picture; one that comes at once must
        // not fade in.
        EXPECT_EQ(seen.front() < 0.2f, framesOfWork > 1);
        EXPECT_EQ(seen.back(), 1);
        PictureStudio::instance().Close();
    }
}
