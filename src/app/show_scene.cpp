#include "app/show_scene.h"

#include "engine/content/load.h"
#include "engine/core/main_loop.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"

namespace {

constexpr float kPitch = 44;
constexpr float kDistance = 9;

}  // namespace

void BuildShowScene(const std::string& address) {
    const Ref<SceneObject> camera = SceneObject::Create("Main Camera");
    camera->Add<Camera>();
    const Quat view = Euler(kPitch, 0, 0);
    camera->transform.SetPose(Vec3(0, 0.8f, 0) - view * kForward * kDistance, view);

    const Ref<SceneObject> sun = SceneObject::Create("Sun");
    sun->Add<Light>();
    sun->Add<Atmosphere>();
    sun->transform.SetForward(-Vec3(0.56f, 0.72f, -0.34f));

    const Ref<SceneObject> original = LoadNow(address);
    if (!original) return MainLoop::Quit();
    // A part of the interface is seen on a canvas.
    SceneObject* parent = nullptr;
    if (!original->Get<Canvas>() && original->GetInChildren<Rect>()) {
        parent = SceneObject::Create("Canvas").Get();
        parent->Add<Canvas>();
    }
    Instantiate(original, parent)->SetActive(true);
}
