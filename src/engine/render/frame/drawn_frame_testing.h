/*
 * Gives tests a small scene that is really drawn, without a window, and lets them ask for the
 * colour at a place in the world. SetUp opens the device, then builds painter, camera, sun, box
 * and floor. A test changes the scene, calls Paint and compares what At reads from the pictures.
 */
#pragma once
#include "data/json.h"
#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"

/// A red box on a grey floor, lit from the left, seen from above.
struct DrawnFrame : testing::Test {
    void SetUp() override {
        std::string error;
        device = GraphicsDevice::Open({.width = 120, .height = 160, .offscreen = true}, error);
        // Skipping leaves SetUp at once; the test body does not run, so it need not check for
        // null.
        if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here: " << error;
        painter = std::make_unique<FramePainter>();
        Add<Camera>("Camera", {0, 20, -20})->transform().LookAt(Vec3(0));
        Light& sun = *Add<Light>("Sun", Vec3(0));
        sun.kind = eLight::Directional;
        sun.intensity = 1.5f;
        sun.transform().SetForward({1, -1, 0});
        // The box reaches from y 0 to 2 and the floor ends at y 0; tests rely on these heights.
        box = Add<MeshRenderer>("Box", {0, 1, 0});
        box->SetMesh(Make(R"({ "box": [2, 2, 2], "color": "E04030" })"));
        floor = Add<MeshRenderer>("Floor", {0, -0.5f, 0});
        floor->SetMesh(Make(R"({ "box": [30, 1, 30], "color": "808080" })"));
    }

    template <class T>
    T* Add(const char* name, const Vec3& position) {
        const Ref<SceneObject> object = SceneObject::Create(name);
        object->transform.SetPosition(position);
        return object->Add<T>();
    }
    SoftShape& AddWarning(const Vec3& position, const Color& color, float radius) {
        SoftShape& warning = *Add<SoftShape>("Warning", position);
        warning.shape = eEffectShape::Warning;
        warning.color = color;
        warning.size = Vec2(radius);
        warning.cover = 1;
        return warning;
    }
    static MeshRef Make(const char* recipe) {
        std::string error;
        return Mesh::FromRecipe(Json::ParseOrNull(recipe), error);
    }
    // The receiver runs inside Paint of the painter, so `result` is filled before it is returned.
    Picture Paint() {
        Picture result;
        painter->TakePicture([&](const Picture& picture) { result = picture; });
        painter->Paint();
        return result;
    }
    static int Brightness(const glm::ivec3& color) { return color.r + color.g + color.b; }
    // Uses the camera as it is now. Screen points count upwards and picture rows downwards: at
    // height 160, y 10.7 is row 149.
    glm::ivec3 At(const Picture& picture, const Vec3& place) const {
        const Vec3 pixel = Camera::main()->WorldToScreenPoint(place);
        return picture.At(int(pixel.x), picture.size.y - 1 - int(pixel.y));
    }

    // Destroyed in reverse order: the painter goes while its device is still there, and the engine
    // goes last.
    TestEngine engine;
    std::unique_ptr<GraphicsDevice> device;
    std::unique_ptr<FramePainter> painter;
    Ref<MeshRenderer> box, floor;
};
