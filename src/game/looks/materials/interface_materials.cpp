/*
 * Two components that animate the material of the graphic on their object. Each one clones that
 * material the first time an update finds it, keeps the clone and writes to it from then on; until
 * then every update tries again. GlitchUpdater derives its shader values from its public
 * strengths, which its own loop may move, and UVCurveUI reads a texture offset from two curves.
 */
#include "game/looks/materials/interface_materials.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/material/material.h"
#include "engine/render/shader_property.h"
#include "engine/ui/canvas/graphic.h"

namespace {

/// Of its own, since templates share theirs. None as long as the graphic has none.
MaterialRef TakeMaterial(const SceneObject& object) {
    Graphic* graphic = object.Get<Graphic>();
    if (!graphic || !graphic->material) return nullptr;
    // The clone goes into the graphic and back to the caller, so both hold the same material and
    // later writes to it show.
    return graphic->material = graphic->material->Clone();
}

float Draw(const Vec2& range) {
    return Random::looks().Range(range.x, range.y);
}

}  // namespace

void GlitchUpdater::Describe(Fields& fields) {
    using G = GlitchUpdater;
    fields.Add<&G::scanLineJitter, &G::horizontalShake, &G::colorDrift, &G::applyLoop, &G::delayRange,
               &G::changeTimeRange, &G::lerpPower, &G::targetScanLineJitter, &G::targetColorDrift>();
}

void GlitchUpdater::OnEnabled() {
    _changeRemainTime = Draw(delayRange);
}

void GlitchUpdater::UpdateLoop() {
    _changeRemainTime -= Time::delta();
    // One timer serves both phases: when it runs out the phase flips, and the new one draws its
    // length from its own range.
    if (_changeRemainTime < 0) {
        _targetApplied = !_targetApplied;
        _changeRemainTime = Draw(_targetApplied ? changeTimeRange : delayRange);
    }
    // A share of the distance that is left, so the strengths ease in and out: at 0.01 seconds a
    // frame and a power of 20 they go a fifth of the way each frame.
    const float step = Time::delta() * lerpPower;
    scanLineJitter = Lerp(scanLineJitter, _targetApplied ? targetScanLineJitter : 0, step);
    colorDrift = Lerp(colorDrift, _targetApplied ? targetColorDrift : 0, step);
}

void GlitchUpdater::OnUpdate() {
    static const int s_jitter = ShaderPropertyId("_ScanLineJitter"), s_shake = ShaderPropertyId("_HorizontalShake"),
                     s_drift = ShaderPropertyId("_ColorDrift");
    // Comes before the material is looked for, so the phases run on while the graphic has none.
    if (applyLoop) UpdateLoop();
    if (!_cachedMaterial && !(_cachedMaterial = TakeMaterial(object()))) return;
    // The cube keeps small jitters faint. A jitter of 0.5 gives a strength of 0.00825 and a second
    // number of 0.4; a jitter of 0 gives 0.002 and 1.
    const float strength = scanLineJitter * scanLineJitter * scanLineJitter * 0.05f + 0.002f;
    _cachedMaterial->SetVector(s_jitter, {strength, Clamp01(1 - 1.2f * scanLineJitter), 0, 0});
    _cachedMaterial->SetFloat(s_shake, horizontalShake * 0.2f);
    // Only where it stands within a turn counts, and large numbers would lose that.
    const double turn = std::fmod(Time::now() * 606.11, 2 * double(kPi) * 1000);
    _cachedMaterial->SetVector(s_drift, {colorDrift * 0.04f, float(turn), 0, 0});
}

void UVCurveUI::Describe(Fields& fields) {
    fields.Add<&UVCurveUI::propertyName, &UVCurveUI::curveU, &UVCurveUI::curveV>();
}

void UVCurveUI::OnStart() {
    // The curves count from here, so a material that turns up later joins them midway.
    _startTime = Time::now();
}

void UVCurveUI::OnUpdate() {
    if (!_cachedMaterial && !(_cachedMaterial = TakeMaterial(object()))) return;
    const auto seconds = float(Time::now() - _startTime);
    _cachedMaterial->SetTextureOffset(ShaderPropertyId(propertyName),
                                      {curveU.Evaluate(seconds), curveV.Evaluate(seconds)});
}
