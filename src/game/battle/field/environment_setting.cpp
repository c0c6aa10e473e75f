#include "game/battle/field/environment_setting.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "game/battle/field/stage_manager.h"
#include "game/looks/render/mobile_bloom.h"

void EnvironmentSetting::Describe(Fields& fields) {
    using E = EnvironmentSetting;
    fields.Add<&E::ambientColor, &E::bloomThreshold, &E::bloomBrightnessMax, &E::dirtIntensity, &E::heroLine>();
}

void EnvironmentSetting::OnCreated() {
    _directionalLight = Get<Light>();
    _defaultDirectionalLightIntensity = _directionalLight->intensity;
}

void EnvironmentSetting::OnStart() {
    _started = true;
    SetEnvironment();
}

void EnvironmentSetting::OnEnabled() {
    if (!_started) return;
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

void EnvironmentSetting::SetDefaultLightIntensity(float intensity) {
    _defaultDirectionalLightIntensity = intensity;
    s_globalLightIntensityChanged = true;
}

// ---- Dimmed for a while

void EnvironmentSetting::SetGlobalLightIntensityRatio(float intensityRatio, float resetTimer, float lerpPower) {
    s_globalLightIntensityChanged = true;
    ++s_globalRefCount;
    s_targetGlobalLightIntensityRatio = intensityRatio;
    s_globalLightIntensityLerpPower = lerpPower;
    if (resetTimer > 0) s_resetTime = std::max(s_resetTime, Time::now() + resetTimer);
}

void EnvironmentSetting::ResetGlobalLightIntensityRatio(float lerpPower) {
    if (s_globalRefCount == 0) return Log::Warning("RefCount is invalid. Global Light Setting Ref Count is zero.");
    if (--s_globalRefCount > 0) return;
    s_globalLightIntensityChanged = true;
    s_targetGlobalLightIntensityRatio = 1;
    s_globalLightIntensityLerpPower = lerpPower;
    s_resetTime = 0;
}

void EnvironmentSetting::UpdateGlobalRatio() {
    if (s_globalRefCount > 0 && s_resetTime > 0 && Time::now() > s_resetTime) {
        s_globalRefCount = 0;
        s_targetGlobalLightIntensityRatio = 1;
        s_resetTime = 0;
    }
    float& ratio = s_currentGlobalLightIntensityRatio;
    ratio += (s_targetGlobalLightIntensityRatio - ratio) * Clamp01(Time::delta() * s_globalLightIntensityLerpPower);
    if (std::fabs(ratio - s_targetGlobalLightIntensityRatio) < 0.01f) ratio = s_targetGlobalLightIntensityRatio;
}

void EnvironmentSetting::OnUpdate() {
    ApplyGlobalRatio();
}

void EnvironmentSetting::ApplyGlobalRatio() {
    UpdateGlobalRatio();
    const float ratio = s_currentGlobalLightIntensityRatio;
    if (_lastGlobalLightIntensityRatio == ratio && !s_globalLightIntensityChanged) return;
    s_globalLightIntensityChanged = false;
    _lastGlobalLightIntensityRatio = ratio;
    _directionalLight->intensity = ratio * _defaultDirectionalLightIntensity;
    Environment::ambient = Lerp(Color{0, 0, 0, 0}, ambientColor, ratio);
}
