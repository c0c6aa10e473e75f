#include "game/showcase/page_stage.h"

#include <algorithm>
#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/custom_follow_camera.h"

namespace {

constexpr Vec3 kPlace{0, 0, 150};  // behind the stages that screens below a page may keep
constexpr float kHeads = 240;      // below the page's upper edge

/// A tall screen has its room in the middle of the page, where the things on it begin further down: the stage stays as
/// far below its upper edge as on any other.
Quat TurnForTallScreen(float fieldOfView) {
    const float taller = std::max(Canvas::kWidth / Canvas::kHeight / Screen::aspect(), 1.f) - 1;
    return Euler(std::atan(taller * std::tan(fieldOfView / 2 * kDegrees)) / kDegrees, 0, 0);
}

}  // namespace

void PageStage::Describe(Fields& fields) {
    fields.Add<&PageStage::ground, &PageStage::view, &PageStage::fieldOfView>();
    fields.AddOptional<&PageStage::goods, &PageStage::stepAside, &PageStage::besidePage>();
}

// Not yet when it is switched on: a screen that has just closed above the page gives the camera back after that.
void PageStage::OnLateUpdate() {
    if (!CustomFollowCamera::Exists()) return;  // where a page is shown alone
    const bool isLaidOut = _camera.isEntered();
    _camera.Enter(ground, kPlace, {view.position, view.rotation * TurnForTallScreen(fieldOfView)}, fieldOfView);
    SceneObject* company = _camera.ground()->Find("Company");
    if (!company) return;
    const Canvas& page = *object().GetInParents<Canvas>();
    const bool isFull = IsFull();
    company->SetActive(isLaidOut && (!isFull || HasRoomBeside(page)));
    company->transform.SetLocalPosition(isFull ? besidePage : Vec3(page.isSpread() ? stepAside : 0, 0, 0));
}

bool PageStage::HasRoomBeside(const Canvas& page) const {
    constexpr float kRoom = 360;
    const float side = (Canvas::kHeight * Screen::aspect() - (page.isSpread() ? page.spread : Canvas::kWidth)) / 2;
    return besidePage != Vec3(0) && side > kRoom;
}

bool PageStage::IsFull() const {
    const Rect& page = *Rect::Around(object());
    const auto reachesUp = [&](const SceneObject* offer) {
        const Rect* rect = offer->activeInHierarchy() ? offer->Get<Rect>() : nullptr;
        if (!rect) return false;
        const Vec3 top = rect->transform().TransformPoint({0, rect->area().max.y, 0});
        return page.area().max.y - page.transform().InverseTransformPoint(top).y < kHeads;
    };
    int shown = 0, full = 0;
    for (const Ref<Rect>& column : goods) {
        if (!column->object().activeInHierarchy()) continue;
        const auto& offers = column->object().children();
        ++shown;
        full += std::any_of(offers.begin(), offers.end(), reachesUp);
    }
    return full > 0 && (stepAside == 0 || full == shown);  // of two columns he stands over the lower one
}
