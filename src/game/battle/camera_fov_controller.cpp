#include "game/battle/camera_fov_controller.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"

namespace {

float FovOfStage(float fieldOfView) {
    const float narrower = std::max(9 / 16.f / Screen::aspect(), 1.f);
    return 2 * std::atan(std::tan(fieldOfView / 2 * kDegrees) * narrower) / kDegrees;
}

}  // namespace

void CameraFovController::Describe(Fields& fields) {
    fields("horizontalFov", &CameraFovController::horizontalFov);
}

void CameraFovController::RefreshFov() {
    Camera* camera = Get<Camera>();
    if (!camera) return;
    camera->fieldOfView = stageFov > 0 ? FovOfStage(stageFov) : MapFov();
    _lastScreen = Screen::size();
}

float CameraFovController::MapFov() const {
    return horizontalFov / Screen::aspect();
}

void CameraFovController::OnUpdate() {
    if (Screen::size() != _lastScreen) RefreshFov();
}
