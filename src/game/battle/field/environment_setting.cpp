/*
 * Puts the sun, ambient light and bloom values of one map into Environment and MobileBloom, then
 * keeps that light dimmed or tinted frame by frame. The static calls change just GlobalLight,
 * which outlives a switch from one EnvironmentSetting to another within the scene. In OnUpdate the
 * setting that is on moves ratio and tint toward their targets and writes the result if something
 * has changed. The intensity and colour read in OnCreated are the base of those writes, so dimming
 * never adds up.
 */
#include "game/battle/field/environment_setting.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/registration.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "game/battle/field/stage_manager.h"
#include "game/looks/render/mobile_bloom.h"

namespace {

/// They burn on in every dusk, and go out where it gets dark: shares of the map's light.
constexpr float kLampsBurn = 0.3f, kLampsOut = 0.23f;

constexpr float kTintComes = 9, kTintGoes = 3;  // shares of the way a second

/// How far whichever light is on is dimmed or tinted for a while.
struct GlobalLight final : SceneService<GlobalLight> {
    int holders = 0;  ///< who keep it dimmed
    float ratio = 1;
    float target = 1;
    float lerpPower = 3;
    double resetTime = 0;
    bool changed = false;
    Color tint;
    float tinted = 0;  ///< how much of it is seen
    double tintEnds = 0;

    // Multiplies channel by channel, so a tint can take light away but not change the alpha. With
    // tinted at 0.5, half of that loss is seen.
    Color Tint(const Color& color) const {
        const Color full{color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a};
        return Lerp(color, full, tinted);
    }
};

}  // namespace

void EnvironmentSetting::Describe(Fields& fields) {
    using E = EnvironmentSetting;
    fields.Add<&E::ambientColor, &E::bloomThreshold, &E::bloomBrightnessMax, &E::dirtIntensity, &E::heroLine>();
}

void EnvironmentSetting::OnCreated() {
    _directionalLight = Get<Light>();
    _defaultDirectionalLightIntensity = _directionalLight->intensity;
    _defaultDirectionalLightColor = _directionalLight->color;
}

void EnvironmentSetting::OnStart() {
    _started = true;
    SetEnvironment();
    ApplyGlobalRatio();
}

void EnvironmentSetting::OnEnabled() {
    // At the first switch-on OnStart does this work instead.
    if (!_started) return;
    // No usual ratio equals -1, so the next ApplyGlobalRatio writes to this sun even if the shared
    // ratio has stood still.
    _lastGlobalLightIntensityRatio = -1;
    SetEnvironment();
    ApplyGlobalRatio();
}

void EnvironmentSetting::SetEnvironment() {
    Environment::sun = _directionalLight;
    Environment::ambient = ambientColor;
    s_heroLine = heroLine;
    if (MobileBloom::Exists()) {
        MobileBloom& bloom = MobileBloom::instance();
        bloom.bloomThreshold = bloomThreshold;
        bloom.bloomBrightnessMax = bloomBrightnessMax;
        bloom.DirtIntensity = dirtIntensity;
        bloom.SaveDefaultDirtIntensity();
    }
    if (StageManager::Exists()) StageManager::instance().OnEnableEnvironmentSetting(object());
}

bool EnvironmentSetting::IsGroundPale() {
    // True for a line colour that is set and dark, while the lamps burn at least by half, which is
    // from a ratio of 0.265.
    return s_heroLine.a > 0 && s_heroLine.g < 0.5f && Environment::lamps >= 0.5f;
}

void EnvironmentSetting::SetDefaultLightIntensity(float intensity) {
    _defaultDirectionalLightIntensity = intensity;
    GlobalLight::instance().changed = true;
}

// ---- Dimmed for a while

void EnvironmentSetting::SetGlobalLightIntensityRatio(float intensityRatio, float resetTimer, float lerpPower,
                                                      bool atOnce) {
    // The last caller decides the target, but all holders must let go: after 0.5 and then 0.2, the
    // first release leaves it at 0.2. With several timers the latest end counts.
    GlobalLight& light = GlobalLight::instance();
    light.changed = true;
    ++light.holders;
    light.target = intensityRatio;
    if (atOnce) light.ratio = intensityRatio;
    light.lerpPower = lerpPower;
    if (resetTimer > 0) light.resetTime = std::max(light.resetTime, Time::now() + resetTimer);
}

void EnvironmentSetting::ResetGlobalLightIntensityRatio(float lerpPower) {
    if (Scene::ending()) return;
    GlobalLight& light = GlobalLight::instance();
    if (light.holders == 0) return Log::Warning("RefCount is invalid. Global Light Setting Ref Count is zero.");
    if (--light.holders > 0) return;
    light.changed = true;
    light.target = 1;
    light.lerpPower = lerpPower;
    light.resetTime = 0;
}

void EnvironmentSetting::TintGlobalLight(const Color& tint, float seconds) {
    GlobalLight& light = GlobalLight::instance();
    light.tint = tint;
    light.tintEnds = Time::now() + seconds;
}

void EnvironmentSetting::UpdateGlobalRatio() {
    GlobalLight& light = GlobalLight::instance();
    // Running out of time drops all holders at once, also those who set no timer.
    if (light.holders > 0 && light.resetTime > 0 && Time::now() > light.resetTime) {
        light.holders = 0;
        light.target = 1;
        light.resetTime = 0;
    }
    // At a lerpPower of 3 and a frame of 0.02 s, 6% of the remaining way is covered. The clamp
    // keeps a long frame from overshooting, and the snap below lets the ratio really arrive.
    light.ratio += (light.target - light.ratio) * Clamp01(Time::delta() * light.lerpPower);
    if (std::fabs(light.ratio - light.target) < 0.01f) light.ratio = light.target;

    const bool tints = Time::now() < light.tintEnds;
    const float before = light.tinted;
    light.tinted = Lerp(light.tinted, tints ? 1.f : 0.f, Time::delta() * (tints ? kTintComes : kTintGoes));
    if (light.tinted < 0.01f) light.tinted = 0;
    // A tint can come or go while the ratio rests; without this ApplyGlobalRatio would skip the
    // write.
    light.changed |= light.tinted != before;
}

void EnvironmentSetting::OnUpdate() {
    ApplyGlobalRatio();
}

void EnvironmentSetting::ApplyGlobalRatio() {
    UpdateGlobalRatio();
    GlobalLight& light = GlobalLight::instance();
    if (_lastGlobalLightIntensityRatio == light.ratio && !light.changed) return;
    light.changed = false;
    _lastGlobalLightIntensityRatio = light.ratio;
    _directionalLight->intensity = light.ratio * _defaultDirectionalLightIntensity;
    _directionalLight->color = light.Tint(_defaultDirectionalLightColor);
    Environment::ambient = Lerp(Color{0, 0, 0, 0}, light.Tint(ambientColor), light.ratio);
    // At a ratio of 0.3 or more this is 1, at 0.265 it is 0.5, and from 0.23 down it is 0.
    Environment::lamps = Clamp01((light.ratio - kLampsOut) / (kLampsBurn - kLampsOut));
}
