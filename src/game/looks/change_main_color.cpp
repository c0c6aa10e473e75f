/*
 * Tints the materials of an object towards a colour and back. ChangeColor and ResetColor both go
 * through Begin, which sets the direction and restarts the time; OnUpdate then blends. The start
 * colours are recorded once, so a second ChangeColor during a tint still leads back to the first
 * ones.
 */
#include "game/looks/change_main_color.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/shader_property.h"
#include "game/looks/material_copies.h"

namespace {

const int s_mainColor = ShaderPropertyId("_Color");
constexpr float kChangeTime = 0.5f;
constexpr float kChangeSpeed = 5;

}  // namespace

void ChangeMainColor::ChangeColor(SceneObject& root, const Color& mainColor) {
    ChangeMainColor& self = *root.GetOrAdd<ChangeMainColor>();
    if (!std::exchange(self._caching, true))
        for (const MaterialRef& material : OwnMaterialsWith(root, s_mainColor))
            self._cachedMaterials.push_back({material, material->GetColor(s_mainColor)});
    self._targetMainColor = mainColor;
    self.Begin(true);
}

void ChangeMainColor::ResetColor(SceneObject& root) {
    if (ChangeMainColor* self = root.Get<ChangeMainColor>()) self->Begin(false);
}

void ChangeMainColor::Begin(bool applyTargetMainColor) {
    _applyTargetMainColor = applyTargetMainColor;
    _remainTime = kChangeTime;
    SetEnabled(true);
}

void ChangeMainColor::OnUpdate() {
    if (_remainTime <= 0) return;
    for (const Tinted& tinted : _cachedMaterials) {
        const Color target = _applyTargetMainColor ? _targetMainColor : tinted.color;
        // A frame covers a share of what is left: at 60 frames a second that is 5/60, and after
        // half a second about 7 % of the way remains.
        const Color now = Lerp(tinted.material->GetColor(s_mainColor), target, Time::delta() * kChangeSpeed);
        tinted.material->SetColor(s_mainColor, now);
    }
    _remainTime -= Time::delta();
    // In the target colour the component stays enabled, so that OnDisabled still runs when the
    // object goes off.
    if (_remainTime <= 0 && !_applyTargetMainColor) SetEnabled(false);
}

/// Also when the object is switched off in another colour: whoever lives next in it has his own.
void ChangeMainColor::OnDisabled() {
    for (const Tinted& tinted : _cachedMaterials) tinted.material->SetColor(s_mainColor, tinted.color);
    SetEnabled(false);
}
