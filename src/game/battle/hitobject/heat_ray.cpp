/*
 * Shine notes the lens, the step of heat and the strength, and the late update draws lines, halo
 * and spot from them. Ring plays the sound of a hit and leaves that state alone.
 */
#include "game/battle/hitobject/heat_ray.h"

#include <cmath>

#include "engine/audio/sound_clip.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/line_renderer.h"
#include "game/basics/sound/sound_manager.h"

void HeatRay::Describe(Fields& fields) {
    fields.Add<&HeatRay::lines, &HeatRay::halo, &HeatRay::spot, &HeatRay::colors, &HeatRay::widths, &HeatRay::marks,
               &HeatRay::sound>();
}

void HeatRay::OnEnabled() {
    _strength = _swell = 0;
    _step = 0;
    ShowMarks();
}

void HeatRay::ShowMarks() const {
    for (std::size_t i = 0; i < marks.size(); ++i) marks[i]->SetActive(i < _step);
}

void HeatRay::Shine(SceneObject& lens, float heat, float strength) {
    _lens = lens;
    _strength = strength;
    // The shorter list sets the limit, so the step fits both. With four of each, a heat of 0.5
    // gives 1.5 and thus step 1; the last step needs a full 1.
    const auto step = std::size_t(heat * float(std::min(colors.size(), widths.size()) - 1));
    if (step == _step) return;
    // Only a rise swells the ray; cooling down changes the step quietly.
    if (step > _step) _swell = 1;
    _step = step;
    ShowMarks();
}

void HeatRay::Ring(float heat) const {
    constexpr std::array kScale{0, 2, 4, 7, 9, 12};  // semitones
    const auto step = std::size_t(heat * float(kScale.size() - 1));
    // Twelve semitones double the pitch: heat 1 gives 2, heat 0 gives 1.
    SoundManager::instance().PlaySFX(sound, 1, std::exp2(float(kScale[step]) / 12));
}

void HeatRay::OnLateUpdate() {
    _swell = std::max(_swell - Time::delta() * 4, 0.f);
    // Until a lens is known everything has no width.
    const float wide = _lens ? widths[_step] * (1 + _swell) : 0;
    halo->startColor = halo->endColor = colors[_step];
    for (const Ref<LineRenderer>& line : lines) {
        line->widthMultiplier = wide * _strength;
        if (!_lens) continue;
        line->SetPoint(0, _lens->transform.position());
        line->SetPoint(1, transform().position());
    }
    spot->transform.SetLocalScale(Vec3(wide));
}
