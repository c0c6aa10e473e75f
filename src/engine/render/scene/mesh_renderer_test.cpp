/*
 * Checks what renderers hand to the draw list and how they share, copy and override materials.
 * DrawnScene sets up an engine, a box mesh and a camera, then sends all switched-on renderers
 * through one list, as a frame would. Most tests add boxes, change one of them and look at the
 * resulting runs: how many there are, in which order, and how many instances each holds. The
 * others look at SurfaceLook, Material and the loading of a template directly.
 */
#include "engine/render/scene/mesh_renderer.h"

#include <cstring>

#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/core/registration.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/shader_property.h"

namespace {

const int kFlash = ShaderPropertyId("_ColorIntensity");
const int kHue = ShaderPropertyId("_HueCI");

// A small scene of boxes that can be drawn again and again.
struct DrawnScene {
    DrawnScene() {
        std::string error;
        mesh = Mesh::FromRecipe(Json::ParseOrNull(R"({ "box": [1, 1, 1] })"), error);
        camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->transform().SetPosition({0, 0, -20});
    }
    MeshRenderer& Add(const Vec3& position) {
        const Ref<SceneObject> object = SceneObject::Create("Box");
        object->transform.SetPosition(position);
        MeshRenderer& renderer = *object->Add<MeshRenderer>();
        renderer.SetMesh(mesh);
        return renderer;
    }
    // The list is cleared and filled anew each time, so a test may draw twice in a row and get the
    // same. The result refers to the list itself and changes with the next call.
    const std::vector<DrawList::Run>& Draw() {
        const CameraView view = camera->View({540, 960});
        list.Clear();
        for (Renderer* renderer : Renderer::All()) renderer->Draw(list, view);
        list.Finish();
        return list.runs();
    }

    // Stands first so that it is there before the mesh, the camera and the list are made, and goes
    // after them.
    TestEngine engine;
    MeshRef mesh;
    Ref<Camera> camera;
    DrawList list;
};

}  // namespace

// What code sets and no instance carries would change nothing, and nobody would notice.
TEST(SurfaceLook, CarriesEveryPropertyOfItsShader) {
    TestEngine engine;
    const auto lookWith = [](int property, const Vec4& value) {
        Material material(*Shader::Find("Surface"));
        // A negative number sets nothing and gives the look to compare with.
        if (property >= 0) material.SetVector(property, value);
        return SurfaceLook::Of(material, {});
    };
    const SurfaceLook plain = lookWith(-1, Vec4(0));
    for (const ShaderProperty& property : Shader::Find("Surface")->properties()) {
        const std::string& name = ShaderPropertyName(property.id);
        if (name.starts_with("_Use")) continue;  // says only that the shader has a keyword
        const SurfaceLook changed = lookWith(property.id, {0.3f, 0.4f, 0.5f, 0.6f});
        // Compares all bytes, so a property that reaches no part of the look fails here under its
        // own name.
        EXPECT_NE(std::memcmp(&changed, &plain, sizeof plain), 0) << name;
    }
}

// A hundred monsters of one kind cost one draw, and one that was hit does not take the others out of it.
TEST(MeshRenderer, DrawsEqualThingsAtOnce) {
    DrawnScene scene;
    MeshRenderer& hit = scene.Add({0, 0, 0});
    scene.Add({1, 0, 0});
    scene.Add({-1, 0, 0});
    scene.Add({500, 0, 0});  // out of sight
    // Has to hold before the run is indexed below. The box 500 metres aside is culled and must not
    // be counted.
    ASSERT_EQ(scene.Draw().size(), 1u);
    EXPECT_EQ(scene.Draw()[0].count, 3);

    // materials() gives this box a copy of its own, so the flash does not reach the other two.
    hit.materials()[0]->SetFloat(kFlash, 1);
    ASSERT_EQ(scene.Draw().size(), 2u);
    EXPECT_EQ(scene.Draw()[0].count, 2);
    hit.materials()[0]->SetFloat(kFlash, 0);
    // It still has its own copy, yet joins the others again: what counts is an equal look, not the
    // same material.
    EXPECT_EQ(scene.Draw().size(), 1u);
}

TEST(MeshRenderer, AMaterialThatIsNoneLeavesTheUsualOne) {
    TestContent engine;
    // The loader finds the component by the type name in the template, so it has to be registered
    // before the template is loaded.
    ComponentRegistry::global().Add<MeshRenderer>();
    engine.Write("installed/ui/Vase.json",
                 R"({ "components": [{ "type": "MeshRenderer", "materials": [{ "shader": "Glaze" }] }] })");
    engine.Open();
    MeshRenderer& vase = Instantiate(LoadNow("Vase"))->Need<MeshRenderer>();
    // The wrong shader name is reported once. The material that is none is then dropped, and the
    // usual one takes the empty place.
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    ASSERT_EQ(vase.materials().size(), 1u);
    EXPECT_TRUE(vase.materials()[0]);
}

// Else nothing would stand before him when his hidden parts are drawn. Who stands over effects comes between.
TEST(MeshRenderer, WhoShowsThroughIsDrawnLast) {
    DrawnScene scene;
    // Added first on purpose: in the order of adding it would be the first run, not the last.
    scene.Add({0, 0, 0}).showsThrough = true;
    scene.Add({2, 0, 0}).overEffects = true;
    // Another shader, so that the plain box does not merge with either of the others.
    scene.Add({1, 0, 0}).SetSharedMaterials({Material::Make("Plants")});
    ASSERT_EQ(scene.Draw().size(), 3u);
    EXPECT_TRUE(scene.Draw()[1].options.overEffects);
    EXPECT_TRUE(scene.Draw()[2].options.showsThrough);
}

TEST(MeshRenderer, SharesItsMaterialUntilItAsksForCopies) {
    DrawnScene scene;
    MeshRenderer& first = scene.Add({0, 0, 0});
    MeshRenderer& second = scene.Add({0, 0, 0});
    const MaterialRef shared = first.sharedMaterials()[0];
    // Both got the one that MeshRenderer::OnCreated keeps for all without materials.
    EXPECT_EQ(shared, second.sharedMaterials()[0]);

    const MaterialRef own = first.materials()[0];
    EXPECT_NE(own, shared);
    // A second call must not copy again, or values set on the first copy would be lost.
    EXPECT_EQ(own, first.materials()[0]);
    // The copying of the first renderer leaves the second with the shared one.
    EXPECT_EQ(shared, second.sharedMaterials()[0]);

    // A clone of a living thing gets copies of its own as well.
    const Ref<SceneObject> clone = Instantiate(Ref(first.object()));
    EXPECT_NE(clone->Get<MeshRenderer>()->materials()[0], own);
}

TEST(MeshRenderer, BlocksGiveOneInstanceAValueOfItsOwn) {
    DrawnScene scene;
    PropertyBlock block;
    block.Set(kHue, 0.5f);
    scene.Add({0, 0, 0}).SetPropertyBlock(block);
    MeshRenderer& other = scene.Add({0, 0, 0});
    scene.Draw();
    const std::vector<SurfaceInstance>& instances = scene.list.instances();
    ASSERT_EQ(instances.size(), 2u);
    // The sum is checked because the order of the instances does not matter here: 0.5 becomes 128
    // in a byte, and the one without a block adds 0.
    EXPECT_EQ(instances[0].look.extra[0] + instances[1].look.extra[0], 128);
    // The value stays in the block and is not written into the material that both share.
    EXPECT_EQ(other.sharedMaterials()[0]->GetFloat(kHue), 0);
}

// Effects look for the materials that they can drive.
TEST(Material, KnowsTheDeclaredPropertiesOfItsShader) {
    const MaterialRef surface = Material::Make("Surface"), effect = Material::Make("Effect");
    EXPECT_TRUE(surface->HasProperty(kFlash));
    EXPECT_FALSE(effect->HasProperty(kFlash));
    // A value for a property that the shader does not declare is dropped, so reading it gives 0.
    effect->SetFloat(kFlash, 1);
    EXPECT_EQ(effect->GetFloat(kFlash), 0);
    surface->EnableKeyword("_DISSOLVE");
    EXPECT_TRUE(surface->IsKeywordEnabled("_DISSOLVE"));
    // One keyword switched on leaves the others off.
    EXPECT_FALSE(surface->IsKeywordEnabled("_BASERIM"));
}
