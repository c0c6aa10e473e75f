/*
 * Tests the render path with real drawing where a graphics device can be opened, and the density
 * table and the dirt counting without one. The drawing tests paint a whole frame and look at its
 * middle pixel or at the global textures that the path leaves behind.
 */
#include "game/looks/render/custom_renderer.h"

#include "engine/components.h"
#include "engine/core/engine_testing.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"
#include "engine/render/shader_property.h"
#include "game/components.h"
#include "game/looks/render/mobile_bloom.h"
#include "game/looks/render/need_blur_object.h"
#include "game/looks/render/post_effects.h"

namespace {

/// A red wall before a camera with the render path.
struct RenderPath : testing::Test {
    void SetUp() override {
        std::string error;
        Environment::air = {};
        device = GraphicsDevice::Open({.width = 60, .height = 80, .offscreen = true}, error);
        // Without a device these tests are skipped and do not fail.
        if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here: " << error;
        painter = std::make_unique<FramePainter>();
        auto* wall = SceneObject::Create("Wall")->Add<MeshRenderer>();
        wall->transform().SetPosition({0, 0, 20});
        wall->SetMesh(Mesh::FromRecipe(Json::ParseOrNull(R"({ "box": [30, 30, 1], "color": "D03020" })"), error));
        object = SceneObject::Create("Camera");
        object->SetActive(false);
        object->Add<Camera>();
        object->Add<MobileBloom>();
        hue = object->Add<HueEffect>();
        hue->hue = 1 / 3.f;
        // It is off but already on the object, so CustomRenderer lists it; PostProcess passes over
        // it until it is enabled.
        hue->SetEnabled(false);
        // Added last, since its OnCreated looks for the camera, the glow and the effects beside
        // it.
        object->Add<CustomRenderer>();
        object->SetActive(true);
        engine.Frames(1);
    }
    glm::ivec3 Middle() {
        glm::ivec3 color(0);
        // Asked for before Paint, which draws the frame that the picture shows. The point is the
        // centre of 60 by 80 pixels.
        painter->TakePicture([&](const Picture& picture) { color = picture.At(30, 40); });
        painter->Paint();
        return color;
    }

    // Members are destroyed in reverse order, so the references, the painter and the device go
    // before the engine.
    TestEngine engine;
    std::unique_ptr<GraphicsDevice> device;
    std::unique_ptr<FramePainter> painter;
    Ref<SceneObject> object;
    Ref<HueEffect> hue;
};

}  // namespace

TEST_F(RenderPath, BringsTheSceneToTheScreenThroughTheEffectsThatAreOn) {
    const glm::ivec3 red = Middle();
    EXPECT_GT(red.r, 2 * red.g);
    hue->SetEnabled(true);
    const glm::ivec3 turned = Middle();
    // The same bound as for the plain wall, now missed: the effect has changed the balance of red
    // and green.
    EXPECT_LT(turned.r, 2 * turned.g);
    hue->SetEnabled(false);
    // Exactly equal, so nothing of the effect stays behind once it is off.
    EXPECT_EQ(Middle(), red);
}

TEST_F(RenderPath, MakesTheSoftPictureOnlyWhileSomebodyShowsIt) {
    const int blur = ShaderPropertyId("_MobileBlur");
    Middle();
    // A frame has been painted, but nobody counted as needing the blur, so no texture was set.
    EXPECT_FALSE(Shader::GetGlobalTexture(blur));
    const Ref<SceneObject> panel = SceneObject::Create("Panel");
    panel->Add<NeedBlurObject>();
    Middle();
    EXPECT_TRUE(Shader::GetGlobalTexture(blur));
    panel->SetActive(false);
    // Holds right after the switch, without another frame: the panel gives its count back at once.
    EXPECT_EQ(CustomRenderer::instance().needBlur_refCount, 0);
}

TEST(CustomRenderer, DrawsFewerPixelsOnDenseScreens) {
    // In turn: not known, below the table, rounded to 320, halfway between two entries, two exact
    // entries, and beyond the last.
    const std::pair<float, float> cases[] = {{0, 0},      {160, 0.9f}, {320.4f, 0.75f}, {400, 0.625f},
                                             {480, 0.5f}, {640, 0.4f}, {1000, 0.4f}};
    for (const auto& [dpi, factor] : cases) EXPECT_NEAR(CustomRenderer::GetFactorByDpi(dpi), factor, 1e-4f) << dpi;
}

// Two transitions may overlap; the light of the new map may come in between.
TEST(MobileBloom, KeepsTheDirtRaisedUntilEverybodyIsDone) {
    TestEngine engine;
    MobileBloom& bloom = *SceneObject::Create("Camera")->Add<MobileBloom>();
    // Lets OnStart save the usual intensity, from which the adjustments are counted.
    engine.Frames(1);
    const float usual = bloom.DirtIntensity;
    bloom.AdjustDirtIntensity(1.5f, true);
    bloom.AdjustDirtIntensity(1.5f, true);
    // Raised once and not by 3, because each adjustment starts from the saved value and not from
    // the current one.
    EXPECT_EQ(bloom.DirtIntensity, usual + 1.5f);
    bloom.ResetDirtIntensity(true);
    // The first of two resets only lowers the count to 1.
    EXPECT_EQ(bloom.DirtIntensity, usual + 1.5f);
    bloom.DirtIntensity = 1;
    // The new default arrives while one transition still counts, so the last reset goes to 1 and
    // not to the former value.
    bloom.SaveDefaultDirtIntensity();
    bloom.ResetDirtIntensity(true);
    EXPECT_EQ(bloom.DirtIntensity, 1);
}
