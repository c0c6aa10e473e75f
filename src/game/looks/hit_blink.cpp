/*
 * Flashes the materials of a struck object, all over with HitBlink and on one side with
 * HitRimBlink. Materials are gathered once, OnUpdate plays a curve on them over time, and
 * OnDisabled sets the value back to zero. For the same blow ShowHitBlink has to come first, since
 * the rim takes its strength from power().
 */
#include "game/looks/hit_blink.h"

#include <algorithm>

#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/render/shader_property.h"
#include "game/looks/animation_curve_asset.h"
#include "game/looks/material_copies.h"

namespace {

const int s_colorIntensity = ShaderPropertyId("_ColorIntensity");
const int s_rimDirection = ShaderPropertyId("_RimDirAdjust");
const int s_rimPower = ShaderPropertyId("_RimPower");

const Curve& HitCurve() {
    // Loaded at the first call and kept by the static for later flashes.
    static const Asset<AnimationCurveAsset> s_curve = LoadNow<AnimationCurveAsset>("Animationcurve/HitBlink");
    return s_curve->curve;
}

const Curve& HitRimCurve() {
    static const Asset<AnimationCurveAsset> s_curve = LoadNow<AnimationCurveAsset>("Animationcurve/HitRimBlink");
    return s_curve->curve;
}

}  // namespace

void HitBlink::Describe(Fields& fields) {
    fields.Add<&HitBlink::strength, &HitBlink::edgeEvery>();
}

void HitBlink::ShowHitBlink(SceneObject& root, float power) {
    HitBlink& self = *root.GetOrAdd<HitBlink>();
    // Great bodies get no full flash here: only power and time are stored, for HitRimBlink to
    // read.
    if (self.edgeEvery > 0) {
        if (self.isResting()) return;
        self._power = self.strength * power;
        self._lastHit = Time::now();
        return;
    }
    if (!std::exchange(self._caching, true)) self._cachedMaterials = OwnMaterialsWith(root, s_colorIntensity);
    constexpr float kRest = 0.5f, kLeast = 0.25f;
    // 0.2 s after the last hit the factor is 0.2 / 0.5 = 0.4; after 0.05 s it would be 0.1 and is
    // held at 0.25.
    self._power = self.strength * power * std::clamp(float(Time::now() - self._lastHit) / kRest, kLeast, 1.f);
    self._lastHit = Time::now();
    self._currentTime = 0;
    self.SetEnabled(true);
}

bool HitBlink::isResting() const {
    const double since = Time::now() - _lastHit;
    // The blow that has just set _lastHit gives 0 here and does not count as resting, so its own
    // rim is still shown.
    return since > 0 && since < edgeEvery;
}

void HitBlink::OnUpdate() {
    const Curve& curve = HitCurve();
    _currentTime += Time::delta();
    for (const MaterialRef& material : _cachedMaterials)
        material->SetFloat(s_colorIntensity, _power * curve.Evaluate(_currentTime));
    if (_currentTime > curve.duration()) SetEnabled(false);
}

/// Also when it is cut short: nobody begins his next life in a flash.
void HitBlink::OnDisabled() {
    for (const MaterialRef& material : _cachedMaterials) material->SetFloat(s_colorIntensity, 0);
    SetEnabled(false);
}

void HitRimBlink::CacheMaterials() {
    if (!std::exchange(_caching, true)) _cachedMaterials = OwnMaterialsWith(object(), s_rimPower);
}

void HitRimBlink::ShowHitRimBlink(SceneObject& root, const Vec3& hitNormal, bool firstCaching) {
    const HitBlink* blink = root.Get<HitBlink>();
    if (blink && blink->isResting() && !firstCaching) return;
    HitRimBlink& self = *root.GetOrAdd<HitRimBlink>();
    self.CacheMaterials();
    if (firstCaching) {
        // Called only for its side effect: the curve is loaded now and not at the first hit.
        HitRimCurve();
        return self.SetEnabled(false);
    }
    // Without a HitBlink the strength stays as it was, 1 at first.
    if (blink) self._strength = blink->power();
    // A new hit pulls a running flash back towards its start.
    self._currentTime /= 2;
    for (const MaterialRef& material : self._cachedMaterials) material->SetVector(s_rimDirection, Vec4(-hitNormal, 0));
    self.SetEnabled(true);
}

void HitRimBlink::OnUpdate() {
    const Curve& curve = HitRimCurve();
    _currentTime += Time::delta();
    for (const MaterialRef& material : _cachedMaterials)
        material->SetFloat(s_rimPower, _strength * curve.Evaluate(_currentTime));
    if (_currentTime <= curve.duration()) return;
    SetEnabled(false);
}

void HitRimBlink::OnDisabled() {
    for (const MaterialRef& material : _cachedMaterials) material->SetFloat(s_rimPower, 0);
    // ShowHitRimBlink halves this time, say from 0.2 to 0.1 in a running flash; from zero the next
    // flash starts at the beginning.
    _currentTime = 0;
    SetEnabled(false);
}
