/*
 * Keeps a list of marked things and turns one arrow towards the nearest of them. A mark adds
 * itself when it is enabled; nothing takes it out again at once, but each late update first sweeps
 * out those that are gone or disabled.
 */
#include "game/battle/gauges/sought_canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/battle_manager.h"
#include "game/battle/perks/level_up_indicator_canvas.h"

void Sought::OnEnabled() {
    if (BattleManager::Exists()) SoughtCanvas::instance().Add(*this);
}

void SoughtCanvas::OnLateUpdate() {
    constexpr float kSides = 54, kAbove = 170, kBelow = 200;  // units that belong to gauges and buttons
    constexpr float kCut = 20;                                // of it are enough to see it
    std::erase_if(_sought, [](const auto& sought) { return !sought || !sought->activeAndEnabled(); });
    const Camera* camera = Camera::main();
    const Area picture = Need<Rect>().area();
    const Area within{picture.min + Vec2(kSides, kBelow), picture.max - Vec2(kSides, kAbove)};
    bool isSeen = _sought.empty() || !camera || LevelUpIndicatorCanvas::IsShow();
    Vec2 way(0), place(0);
    for (std::size_t i = 0; i < _sought.size() && !isSeen; ++i) {
        const Vec3 pixel = camera->WorldToScreenPoint(_sought[i]->transform().position());
        const Vec2 there(transform().InverseTransformPoint(Vec3(Vec2(pixel), 0)));
        isSeen = Area{picture.min + kCut, picture.max - kCut}.Contains(there);
        const Vec2 edge = glm::clamp(there, within.min, within.max);
        // Distance is measured from the inner frame, and the first mark is taken unconditionally,
        // as way is still 0. In a picture from -540 to 540, a mark at x 900 gives an edge of 486
        // and a way of 414 to the right.
        if (i > 0 && glm::length(there - edge) >= glm::length(way)) continue;
        way = there - edge;
        place = edge;
    }
    arrow->SetActive(!isSeen);
    if (isSeen) return;
    arrow->transform.SetPosition(transform().TransformPoint(Vec3(place, 0)));
    arrow->transform.SetLocalRotation(Euler(0, 0, glm::degrees(std::atan2(way.y, way.x))));
}
