/*
 * Checks both budget functions on made-up quads and boxes before a fixed camera. One fixture holds
 * lights and a corner of a line, the other a draw list of solid strikes. Each test fills them,
 * sets what it needs in Environment and compares the opacity that is left with loose bounds, so
 * that the constants can be tuned a little without breaking it.
 */
#include "engine/render/scene/light_budget.h"

#include <gtest/gtest.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/material/material.h"
#include "engine/render/mesh/mesh_shapes.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"

namespace {

// For solid strikes only a fifth of this counts: 0.06.
constexpr float kBudget = 0.3f;

struct Lights : testing::Test {
    Lights() {
        // No view matrix is multiplied in, so the depth is simply z. At 20 metres a quad covers
        // its size squared * 6 / 400: 0.06 for a size of 2.
        view.viewProjection = glm::perspectiveLH_NO(60 * kDegrees, 0.5f, 0.1f, 100.f);
        view.forward = kForward;
    }
    // These are static and would otherwise reach into the next test.
    ~Lights() override { Environment::amidCrowd = Environment::paleLights = 0; }
    void Add(int count, float size, float life = 0, const Vec3& place = {0, 0, 20}) {
        const EffectQuad light{place, kRight * size, kUp * size, Pack({1, 0.6f, 0.2f, 1}), 1, 0, life, 0};
        quads.insert(quads.end(), std::size_t(count), light);
    }
    void Keep() { KeepLightInBudget(quads, lines, view, kBudget); }

    CameraView view;
    std::vector<EffectQuad> quads;
    std::vector<RibbonVertex> lines{{Vec3(0), Pack({1, 0.6f, 0.2f, 1}), 1, 1, 0, 0}};
};

struct Strikes : testing::Test {
    Strikes() {
        view.viewProjection = glm::perspectiveLH_NO(60 * kDegrees, 0.5f, 0.1f, 100.f);
        view.forward = kForward;
        list.SetStanding(DrawList::eStanding::Behind);
        Environment::openingRadius = 1.35f;
    }
    ~Strikes() override { Environment::openingRadius = Environment::amidCrowd = 0; }
    void Add(int count, float size, const Vec3& place) {
        for (int i = 0; i < count; ++i) {
            // Each is moved by a centimetre, since equal rows in a row would be taken for parts of
            // one mesh, and all of them would drop out as the largest.
            const float x = place.x + 0.01f * float(i);
            const SurfaceInstance strike{{{size, 0, 0, x}, {0, size, 0, place.y}, {0, 0, size, place.z}}, {}};
            list.AddSurface(mesh, mesh.parts()[0], *material, eSurfacePass::Plain, strike, {});
        }
    }
    /// The first one's part that hides what lies behind it.
    float Cover() {
        // Below 0 means that none has been met yet, and is what an empty list returns.
        float cover = -1;
        list.ForEachBehind([&](const Mesh::Part&, const SurfaceInstance& strike) {
            if (cover < 0) cover = 1 - float(strike.look.extra[1]) / 255;
        });
        return cover;
    }

    CameraView view;
    DrawList list;
    Mesh mesh{MakeBox(Vec3(1), 0.1f)};
    MaterialRef material = Material::Make("Surface");
};

}  // namespace

TEST_F(Strikes, ALoneOneIsWholeHoweverLarge) {
    // Eight metres away is well beyond two radii of 1.35, so nothing counts as near him.
    Environment::openingPlace = {0, -8, 20};
    Add(1, 4, {0, 0, 20});
    const Crowding crowding = KeepStrikesInBudget(list, view, kBudget);
    EXPECT_EQ(Cover(), 1);
    EXPECT_EQ(crowding.left, 1);
    EXPECT_EQ(crowding.aroundHero, 0);
}

// Parcels and organ pipes hid the foes among whom they fell.
TEST_F(Strikes, AmidACrowdEvenALoneOneIsSeenThrough) {
    Environment::amidCrowd = 1;
    Add(1, 4, {0, 0, 20});
    KeepStrikesInBudget(list, view, kBudget);
    // The budget leaves a lone one whole; it is the cap of 0.4 in a full crowd that thins it.
    EXPECT_LT(Cover(), 0.7f);
}

TEST_F(Strikes, OfManyEachIsSeenThroughAndMostOfAllAroundTheHero) {
    Environment::openingPlace = {0, 0, 20};
    Add(30, 1.5f, {0, 0, 20});
    const Crowding crowding = KeepStrikesInBudget(list, view, kBudget);
    EXPECT_LT(Cover(), 0.6f);
    EXPECT_GT(Cover(), 0.3f) << "a shot stays a shot";
    EXPECT_GT(crowding.aroundHero, 0.5f);
    // The same list can be used again because the value is written anew, not multiplied.
    KeepStrikesInBudget(list, view, 100);
    EXPECT_EQ(Cover(), 1) << "a great moment may fill the picture";
}

TEST_F(Lights, FewKeepTheirFullBeauty) {
    Add(1, 3);
    // Together 0.135 + 20 * 0.00135 = 0.162 of the picture, below the budget, so the function
    // returns before it touches a colour.
    Add(20, 0.3f, 0.9f);
    Keep();
    for (const EffectQuad& light : quads) EXPECT_EQ(light.color, Pack({1, 0.6f, 0.2f, 1}));
    EXPECT_EQ(lines[0].color[3], 255);
}

TEST_F(Lights, OfManyTheLargeAndTheOldGetThinSoThatAShotStaysAShot) {
    // Sixty times 0.06 is 3.6, twelve times the budget, so a large new one keeps about 21 of 255.
    // The small new one keeps about 175, the small old one about 18.
    Add(60, 2);
    Add(1, 0.2f);
    Add(1, 0.2f, 0.9f);
    Keep();
    const PackedColor large = quads[0].color, shot = quads[60].color, old = quads[61].color;
    EXPECT_LT(large[3], 60);
    EXPECT_GT(shot[3], 150);
    EXPECT_LT(old[3], shot[3] / 2);
    EXPECT_LT(lines[0].color[3], 60);
    // Blue began at a fifth of red and has to rise above two fifths.
    EXPECT_GT(5 * large[2], 2 * large[0]) << "warm colours are left to danger";
}

// The fire of ten blows on one foe was a single white blot, however little of the picture it covered.
TEST_F(Lights, AmidACrowdNoneAddUpInOnePlace) {
    // All cover only about 0.11 of the picture, so the budget plays no part. But twenty in one
    // cell make a heap of about 15.6, which leaves each 1.2 / 15.6 of its opacity.
    Add(20, 0.6f);
    // Alone in its cell, with a depth of about 0.78, it loses nothing.
    Add(1, 0.6f, 0, {-3, -6, 20});
    Environment::amidCrowd = 1;
    Keep();
    EXPECT_LT(quads[0].color[3], 100);
    EXPECT_EQ(quads[20].color[3], 255);
}

// Golden rings crossed red ones, and lightning ran over everybody.
TEST_F(Lights, WhereWarningsMatterRingsAndLinesArePalerThanSparksAndShotsStay) {
    Add(3, 0.3f);
    quads[0].shape = float(eEffectShape::Marker);
    quads[1].shape = float(eEffectShape::Ball);
    // Changes nothing yet, so the second call starts from full opacity.
    Keep();
    EXPECT_EQ(quads[0].color[3], 255);
    EXPECT_EQ(lines[0].color[3], 255);
    Environment::paleLights = 1;
    Keep();
    EXPECT_LT(quads[0].color[3], 150);
    EXPECT_LT(lines[0].color[3], 150);
    EXPECT_EQ(quads[1].color[3], 255);
    EXPECT_LT(quads[2].color[3], 200);
    EXPECT_GT(quads[2].color[3], 2 * quads[0].color[3]);
}
