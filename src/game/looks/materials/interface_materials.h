#pragma once
#include <memory>
#include <string>

#include "engine/core/component.h"
#include "engine/core/curve.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Material;

/// Disturbs the graphic on its object like the picture of an old screen. By itself it comes and goes; without
/// `applyLoop` the strengths are whatever the template or a movement sets.
class GlitchUpdater final : public Component {
public:
    static void Describe(Fields& fields);

    float scanLineJitter = 0;
    float horizontalShake = 0;
    float colorDrift = 0;
    bool applyLoop = false;
    Vec2 delayRange{1, 4};             // seconds between two disturbances
    Vec2 changeTimeRange{0.1f, 0.5f};  // how long one takes
    float lerpPower = 20;
    // How strong they are.
    float targetScanLineJitter = 0;
    float targetColorDrift = 0;

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void UpdateLoop();

    std::shared_ptr<Material> _cachedMaterial;
    float _changeRemainTime = 0;
    bool _targetApplied = false;
};

/// Moves a texture in the material of the graphic on its object.
class UVCurveUI final : public Component {
public:
    static void Describe(Fields& fields);

    std::string propertyName;
    Curve curveU;
    Curve curveV;

    void OnStart() override;
    void OnUpdate() override;

private:
    std::shared_ptr<Material> _cachedMaterial;
    double _startTime = 0;
};
