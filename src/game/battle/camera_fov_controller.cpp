/*
 * Sets the camera's field of view from either stageFov or horizontalFov, and does it again as soon
 * as the screen's size or wider changes.
 */
#include "game/battle/camera_fov_controller.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"

namespace {

constexpr float kUsualAspect = 9 / 16.f;

}  // namespace

float CameraFovController::StageFovOnScreen(float fieldOfView) {
    // A screen of 9 by 18 gives 1.125; wider ones than 9 by 16 stay at 1.
    const float narrower = std::max(kUsualAspect / Screen::aspect(), 1.f);
    return 2 * std::atan(std::tan(fieldOfView / 2 * kDegrees) * narrower) / kDegrees;
}

void CameraFovController::Describe(Fields& fields) {
    fields.Add<&CameraFovController::horizontalFov>();
}

void CameraFovController::RefreshFov() {
    Camera* camera = Get<Camera>();
    if (!camera) return;
    camera->fieldOfView = stageFov > 0 ? StageFovOnScreen(stageFov) : MapFov();
    _lastScreen = Screen::size();
    _lastWider = wider;
}

float CameraFovController::MapFov() const {
    return horizontalFov * wider / std::min(Screen::aspect(), kUsualAspect);
}

// A new stageFov alone is not noticed here: RefreshFov has to be called after setting it.
void CameraFovController::OnUpdate() {
    if (Screen::size() != _lastScreen || wider != _lastWider) RefreshFov();
}
