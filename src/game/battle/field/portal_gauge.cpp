/*
 * Shows a ratio on a slider that follows a fixed point of the map, projected to the screen anew in
 * OnLateUpdate as the camera moves.
 */
#include "game/battle/field/portal_gauge.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"

void PortalGauge::Describe(Fields& fields) {
    fields.Add<&PortalGauge::ratioSlider, &PortalGauge::wordsText>();
}

void PortalGauge::InitializeGauge(const Vec3& targetPosition, const std::string& words) {
    constexpr float kRim = 1.35f;
    // Ground below zero is lifted to zero: (2, -0.5, 3) becomes (2, 0, 1.65).
    _position = {targetPosition.x, std::max(targetPosition.y, 0.f), targetPosition.z - kRim};
    ratioSlider->SetValue(0);
    SetLocalizedText(wordsText, words);
    // Placed at once, or a reused gauge would stay at its former place until the next late update.
    OnLateUpdate();
}

void PortalGauge::OnChanged(float value) {
    ratioSlider->SetValue(value);
}

void PortalGauge::OnLateUpdate() {
    if (const Camera* camera = Camera::main())
        transform().SetPosition(Vec3(Vec2(camera->WorldToScreenPoint(_position)), 0));
}
