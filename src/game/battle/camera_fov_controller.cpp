#include "game/battle/camera_fov_controller.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"

void CameraFovController::Describe(Fields& fields) {
    fields("horizontalFov", &CameraFovController::horizontalFov);
}

void CameraFovController::RefreshFov() {
    Camera* camera = Get<Camera>();
    if (!camera) return;
    camera->fieldOfView = horizontalFov / Screen::aspect();
    _lastScreen = Screen::size();
}

void CameraFovController::OnUpdate() {
    if (Screen::size() != _lastScreen) RefreshFov();
}
