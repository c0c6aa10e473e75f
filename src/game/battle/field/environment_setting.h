#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Light;

/// The light of a map, on the object of its sun. Menus and attacks dim it for a while; that holds for whichever light
/// is on.
class EnvironmentSetting final : public Component {
public:
    static void Describe(Fields& fields);

    Color ambientColor{0.5f, 0.5f, 0.5f, 1};
    float bloomThreshold = 1.3f;
    float bloomBrightnessMax = 1.5f;
    float dirtIntensity = 2;
    /// Around heroes; none: as dark as around everybody.
    Color heroLine{0, 0, 0, 0};
    /// Of the light that is on.
    inline static Color s_heroLine{0, 0, 0, 0};
    /// The ground is so bright now that dark lines are seen on it, and pale ones are not.
    static bool IsGroundPale();

    /// Dims the map until it is given back as often, or for `resetTimer` seconds when that is not 0.
    static void SetGlobalLightIntensityRatio(float intensityRatio, float resetTimer, float lerpPower,
                                             bool atOnce = false);
    static void ResetGlobalLightIntensityRatio(float lerpPower);
    /// Everything is lit in this colour for a moment, as dark or bright as it is.
    static void TintGlobalLight(const Color& tint, float seconds);

    float defaultDirectionalLightIntensity() const { return _defaultDirectionalLightIntensity; }
    void SetDefaultLightIntensity(float intensity);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void SetEnvironment();
    static void UpdateGlobalRatio();
    void ApplyGlobalRatio();

    Ref<Light> _directionalLight;
    float _defaultDirectionalLightIntensity = 1;
    Color _defaultDirectionalLightColor;
    bool _started = false;
    float _lastGlobalLightIntensityRatio = -1;  // the first frame applies everything
};
