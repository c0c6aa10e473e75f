#include "game/showcase/page_stage.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

namespace {

constexpr Vec3 kPlace{0, 0, 150};  // behind the stages that screens below a page may keep

}  // namespace

void PageStage::Describe(Fields& fields) {
    fields.Add<&PageStage::ground, &PageStage::view, &PageStage::fieldOfView>();
}

// Not yet when it is switched on: a screen that has just closed above the page gives the camera back after that.
void PageStage::OnLateUpdate() {
    _camera.Enter(ground, kPlace, view, fieldOfView);
}
