#include "engine/render/scene/light_budget.h"

#include <gtest/gtest.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/scene/camera_view.h"

namespace {

constexpr float kBudget = 0.3f;

struct Lights : testing::Test {
    Lights() {
        view.viewProjection = glm::perspectiveLH_NO(60 * kDegrees, 0.5f, 0.1f, 100.f);
        view.forward = kForward;
    }
    void Add(int count, float size, float life = 0) {
        const EffectQuad light{{0, 0, 20}, kRight * size, kUp * size, Pack({1, 0.6f, 0.2f, 1}), 1, 0, life, 0};
        quads.insert(quads.end(), std::size_t(count), light);
    }
    void Keep() { KeepLightInBudget(quads, lines, view, kBudget); }

    CameraView view;
    std::vector<EffectQuad> quads;
    std::vector<RibbonVertex> lines{{Vec3(0), Pack({1, 0.6f, 0.2f, 1}), 1, 1, 0, 0}};
};

}  // namespace

TEST_F(Lights, FewKeepTheirFullBeauty) {
    Add(1, 3);
    Add(20, 0.3f, 0.9f);
    Keep();
    for (const EffectQuad& light : quads) EXPECT_EQ(light.color, Pack({1, 0.6f, 0.2f, 1}));
    EXPECT_EQ(lines[0].color[3], 255);
}

TEST_F(Lights, OfManyTheLargeAndTheOldGetThinSoThatAShotStaysAShot) {
    Add(60, 2);
    Add(1, 0.2f);
    Add(1, 0.2f, 0.9f);
    Keep();
    const PackedColor large = quads[0].color, shot = quads[60].color, old = quads[61].color;
    EXPECT_LT(large[3], 60);
    EXPECT_GT(shot[3], 150);
    EXPECT_LT(old[3], shot[3] / 2);
    EXPECT_LT(lines[0].color[3], 60);
    EXPECT_GT(5 * large[2], 2 * large[0]) << "warm colours are left to danger";
}
