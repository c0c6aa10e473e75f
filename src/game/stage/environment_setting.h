#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// The light and the air of a map.
class EnvironmentSetting final : public Component {
public:
    static void Describe(Fields& fields);

    /// Dims the map until it is given back as often, or for `resetTimer` seconds when that is not 0.
    static void SetGlobalLightIntensityRatio(float intensityRatio, float resetTimer, float lerpPower);
    static void ResetGlobalLightIntensityRatio(float lerpPower);
};
