#include "game/battle/hitobject/heat_ray.h"

#include <cmath>

#include "engine/audio/sound_clip.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/line_renderer.h"
#include "game/basics/sound/sound_manager.h"

void HeatRay::Describe(Fields& fields) {
    fields.Add<&HeatRay::lines, &HeatRay::halo, &HeatRay::spot, &HeatRay::cold, &HeatRay::hot, &HeatRay::width,
               &HeatRay::sound>();
}

void HeatRay::Shine(SceneObject& lens, float heat, float strength) {
    _lens = lens;
    _heat = heat;
    _strength = strength;
}

void HeatRay::Ring(float heat) const {
    constexpr std::array kScale{0, 2, 4, 7, 9, 12};  // semitones
    const auto step = std::size_t(heat * float(kScale.size() - 1));
    SoundManager::instance().PlaySFX(sound, 1, std::exp2(float(kScale[step]) / 12));
}

void HeatRay::OnLateUpdate() {
    const float wide = _lens ? Lerp(width.x, width.y, _heat) : 0;
    halo->startColor = halo->endColor = Lerp(cold, hot, _heat);
    for (const Ref<LineRenderer>& line : lines) {
        line->widthMultiplier = wide * _strength;
        if (!_lens) continue;
        line->SetPoint(0, _lens->transform.position());
        line->SetPoint(1, transform().position());
    }
    spot->transform.SetLocalScale(Vec3(wide));
}
