#include "game/showcase/page_stage.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "game/battle/custom_follow_camera.h"

namespace {

constexpr Vec3 kPlace{0, 0, 150};  // behind the stages that screens below a page may keep

/// A tall screen has its room in the middle of the page, where the things on it begin further down: the stage stays as
/// far below its upper edge as on any other.
Quat TurnForTallScreen(float fieldOfView) {
    const float taller = std::max(Canvas::kWidth / Canvas::kHeight / Screen::aspect(), 1.f) - 1;
    return Euler(std::atan(taller * std::tan(fieldOfView / 2 * kDegrees)) / kDegrees, 0, 0);
}

}  // namespace

void PageStage::Describe(Fields& fields) {
    fields.Add<&PageStage::ground, &PageStage::view, &PageStage::fieldOfView>();
}

// Not yet when it is switched on: a screen that has just closed above the page gives the camera back after that.
void PageStage::OnLateUpdate() {
    if (_camera.isEntered() || !CustomFollowCamera::Exists()) return;  // none where a page is shown alone
    _camera.Enter(ground, kPlace, {view.position, view.rotation * TurnForTallScreen(fieldOfView)}, fieldOfView);
}
