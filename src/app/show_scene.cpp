/*
 * Builds a scene around one template and shows a copy of it. Texts and tables are made ready
 * first, then the template is loaded and asked what it brings along. Without a camera it gets a
 * stage and a camera placed by its size; a part of the interface without a canvas gets one as its
 * parent. The copy is made last, when its surroundings stand.
 */
#include "app/show_scene.h"

#include "engine/content/load.h"
#include "engine/core/bounds.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "game/basics/option_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kPitch = 36;

/// The box around everything that is drawn with meshes; a metre where there is nothing.
Bounds SizeOf(const SceneObject& object) {
    std::vector<MeshRenderer*> renderers;
    object.GetAllInChildren(renderers);
    Bounds bounds{Vec3(0), Vec3(0)};
    for (const MeshRenderer* renderer : renderers) {
        if (!renderer->mesh()) continue;
        for (const Mesh::Part& part : renderer->mesh()->parts()) {
            // Each part widens the box by 0.6 of its radius to every side: a part of radius 1 with
            // its center at height 2 reaches from 1.4 to 2.6.
            const Vec3 center = renderer->transform().TransformPoint(part.center);
            bounds.min = glm::min(bounds.min, center - part.radius * 0.6f);
            bounds.max = glm::max(bounds.max, center + part.radius * 0.6f);
        }
    }
    if (renderers.empty()) bounds = {Vec3(-0.5f), Vec3(0.5f)};
    return bounds;
}

}  // namespace

bool BuildShowScene(const std::string& address) {
    UIString::instance().Initialize(OptionManager::instance().language);
    SceneObject::Create("TableDataManager")->Add<TableDataManager>();
    const Ref<SceneObject> original = LoadNow(address);
    if (!original) return false;
    // What brings its own camera brings the rest as well.
    Quat turn = kNoRotation;
    if (!original->GetInChildren<Camera>()) {
        turn = Euler(0, 205, 0);  // things look forward, away from the camera
        Instantiate(LoadNow("ShowStage"));
        const Ref<SceneObject> camera = SceneObject::Create("Main Camera");
        camera->Add<Camera>();
        const Bounds size = SizeOf(*original);
        const Quat view = Euler(kPitch, 0, 0);
        // Grows with the diagonal of the box: a cube of one metre has 1.73 and is seen from about
        // 5.5 away. Diagonals below 0.5 count as 0.5, so the camera never comes closer than 2.3.
        const float distance = 1 + 2.6f * std::max(Length(size.max - size.min), 0.5f);
        // Steps back from the middle of the box against the direction of view, which keeps that
        // middle in the center of the picture.
        camera->transform.SetPose((size.min + size.max) * 0.5f - view * kForward * distance, view);
    }

    // A part of the interface is seen on a canvas.
    SceneObject* parent = nullptr;
    const Canvas* canvas = original->Get<Canvas>();
    if (!canvas && original->Get<Rect>()) {
        parent = SceneObject::Create("Canvas").Get();
        parent->Add<Canvas>();
    }
    const Ref<SceneObject> copy = Instantiate(original, parent);
    // Only what stands in the world is turned; a canvas on the screen and anything placed below
    // the new one keep their rotation. For a template with its own camera the turn is no rotation
    // at all.
    const bool standsInScene = !parent && (!canvas || canvas->world);
    if (standsInScene) copy->transform.SetLocalRotation(turn * copy->transform.localRotation());
    copy->SetActive(true);
    return true;
}
