#include "engine/components.h"
#include "engine/content/content_sweep_testing.h"
#include "engine/core/engine_testing.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/draw/ui_quad.h"
#include "game/components.h"

class ContentSweep : public testing::Test {
protected:
    ContentSweep() {
        AddEngineComponents(ComponentRegistry::global());
        AddGameComponents(ComponentRegistry::global());
        Content::Open({Content::FindInstalled(), {}, {}});
    }

    TestEngine _engine;
};

TEST_F(ContentSweep, EveryTemplateIsWhole) {
    for (const std::string& problem : SweepContent()) ADD_FAILURE() << problem;
}

TEST_F(ContentSweep, EveryIconCanBeDrawn) {
    int count = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != Sprite::kFolder) continue;
        const auto sprite = LoadNow<Sprite>(entry.address);
        ASSERT_TRUE(sprite);
        std::vector<UiQuad> quads;
        sprite->AddQuad({{0, 0}, {64, 64}}, {}, quads);
        EXPECT_EQ(quads.size(), sprite->model ? 0u : 1u) << file << ": models need a graphics device";
        ++count;
    }
    EXPECT_GT(count, 0);
}
