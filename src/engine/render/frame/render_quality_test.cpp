#include "engine/render/frame/render_quality.h"

#include "engine/core/engine_testing.h"

namespace {

void Draw(int frames, float seconds) {
    for (int i = 0; i < frames; ++i) RenderQuality::ObserveFrame(seconds);
}

}  // namespace

// A weak machine finds its level at the first start and keeps it; a slow moment later on changes nothing.
TEST(RenderQuality, IsChosenOnceByWhatFramesTake) {
    TestEngine engine;
    RenderQuality::Start();
    const int first = RenderQuality::level();
    Draw(200, 0.05f);
    EXPECT_EQ(RenderQuality::level(), first - 2);
    Draw(100, 0.01f);
    Draw(500, 0.05f);
    EXPECT_EQ(RenderQuality::level(), first - 2);

    RenderQuality::Start();
    Draw(500, 0.05f);
    EXPECT_EQ(RenderQuality::level(), first - 2);
    RenderQuality::SetLevel(99);
    EXPECT_EQ(RenderQuality::level(), int(RenderQuality::kHighest));
}
