/*
 * Makes a character swell and its outline redden before a blow, then shrink back. Show gathers
 * model, parts and outline materials, starts the clock and enables the component; OnUpdate then
 * sets the height through Rear until it is back at 0 and disables itself. Every change is worked
 * out from stored resting values, so a height of 0 restores them exactly.
 */
#include "game/looks/wind_up.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/looks/material_copies.h"

namespace {

const int s_color = ShaderPropertyId("_OutlineColor"), s_width = ShaderPropertyId("_OutlineWidth");
constexpr Color kHot = Color::Hex(0xFF1F30);
constexpr float kWidth = 3;
// Added to a scale of 1, so at full height the model is 1.2 times as wide and 1.45 times as tall.
constexpr Vec3 kGrowth{0.2f, 0.45f, 0.2f};

}  // namespace

void WindUp::Collect() {
    // A found model marks the work as done. Without an animator nothing is stored, and the next
    // Show tries again.
    if (_model) return;
    const Animator* animator = object().GetInChildren<Animator>();
    if (!animator) return;
    _model = &animator->object();
    _size = _model->transform.localScale();
    std::vector<MeshRenderer*> parts;
    object().GetAllInChildren(parts);
    for (MeshRenderer* part : parts)
        if (part->yields > 0) _parts.push_back({part, part->yields});
    for (const MaterialRef& material : OwnMaterialsWith(object(), s_color)) _lines.push_back({material, {}, 0});
}

void WindUp::Show(SceneObject& root, float seconds) {
    WindUp& self = *root.GetOrAdd<WindUp>();
    self.Collect();
    // While he is still reared up the materials hold mixed values, which must not be stored as the
    // resting ones.
    if (self._height <= 0)  // in each life the line is that of the ground on which he stands
        for (Line& line : self._lines)
            line.color = line.material->GetColor(s_color), line.width = line.material->GetFloat(s_width);
    self._seconds = seconds;
    self._age = 0;
    self.SetEnabled(true);
}

void WindUp::End(SceneObject& root) {
    // With no time left, the next OnUpdate lets him sink from the height he has reached.
    if (WindUp* self = root.Get<WindUp>()) self->_seconds = 0;
}

void WindUp::Rear(float height) {
    _height = height;
    if (_model) _model->transform.SetLocalScale(_size * (Vec3(1) + kGrowth * height));
    for (const Part& part : _parts)
        if (part.renderer) part.renderer->yields = part.yields * (1 - height);
    for (const Line& line : _lines) {
        line.material->SetColor(s_color, Lerp(line.color, kHot, height));
        line.material->SetFloat(s_width, Lerp(line.width, kWidth, height));
    }
}

void WindUp::OnUpdate() {
    constexpr float kRises = 0.6f, kFalls = 0.12f;  // of the time that he takes; seconds
    _age += Time::delta();
    // For 1 second he rises during the first 0.6 and then stays up until the blow; at 0.3 the
    // eased height is 0.75. When _seconds is 0 this line is not entered, so nothing is divided by
    // it.
    if (_age < _seconds) return Rear(Ease(eEase::OutQuad, std::min(_age / (kRises * _seconds), 1.f)));
    // Sinks at an even rate: from full height in 0.12 seconds, from half in 0.06.
    Rear(std::max(_height - Time::delta() / kFalls, 0.f));
    if (_height <= 0) SetEnabled(false);
}

/// Also when he is switched off: nobody begins his next life in the middle of a blow.
void WindUp::OnDisabled() {
    Rear(0);
    // Keeps the component off when the object comes back, until Show enables it.
    SetEnabled(false);
}
