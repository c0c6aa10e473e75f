/*
 * Runs the animators in a test engine and reads the values back from the materials. One test
 * covers who drives which material and what is left afterwards, the other a number that follows a
 * curve.
 */
#include "engine/components.h"
#include "engine/core/engine_testing.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/looks/materials/material_animators.h"

namespace {

Ref<MeshRenderer> Thing(SceneObject* parent, const MaterialRef& material) {
    auto* renderer = SceneObject::Create("Thing", parent)->Add<MeshRenderer>();
    renderer->SetSharedMaterials({material});
    return renderer;
}

}  // namespace

TEST(EmissiveUpdater, LeavesSharedMaterialsAsTheyWereAndOthersTheirOwn) {
    TestEngine engine;
    const int emissive = ShaderPropertyId("_EmissiveColor");
    const MaterialRef shared = Material::Make("Surface"), other = Material::Make("Surface");
    const Ref<SceneObject> root = SceneObject::Create("Root");
    Thing(root.Get(), shared);
    const Ref<MeshRenderer> second = Thing(root.Get(), other);
    // A range of 0 holds the brightness at the base of 0.6, so the value shows which of the two
    // updaters reached this renderer.
    second->object().Add<EmissiveUpdater>()->emissiveRange = 0;
    root->Add<EmissiveUpdater>()->useSharedMaterials = true;

    engine.Run(1);  // half the way from dark to bright
    // One of two seconds is half the way: 0.5 * 0.4 + 0.6 = 0.8. The tolerance leaves room for the
    // length of a frame.
    EXPECT_NEAR(shared->GetColor(emissive).r, 0.8f, 0.02f);
    EXPECT_NEAR(second->materials()[0]->GetColor(emissive).r, 0.6f, 0.02f);
    // The second updater writes to the renderer's own copies, so the material they came from still
    // has its 1.
    EXPECT_EQ(other->GetColor(emissive).r, 1);
    Destroy(root);
    engine.Frames(1);
    // The root's updater noted this 1 before its first write and puts it back when it is
    // destroyed.
    EXPECT_EQ(shared->GetColor(emissive).r, 1);
}

TEST(PropertyCurve, DrivesANumberOfTheMaterial) {
    TestEngine engine;
    const int intensity = ShaderPropertyId("_ColorIntensity");
    const Ref<SceneObject> root = SceneObject::Create("Root");
    const Ref<MeshRenderer> thing = Thing(root.Get(), Material::Make("Surface"));
    auto* curve = root->Add<PropertyCurve>();
    curve->propertyName = "_ColorIntensity";
    // Rises from 1 to 3 within one second, so half a second in it stands at 2.
    curve->curve = Curve({{0, 1, 2, 2}, {1, 3, 2, 2}});
    engine.Run(0.5f);
    EXPECT_NEAR(thing->materials()[0]->GetFloat(intensity), 2, 0.05f);
}
