#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

class Fields;

enum class eLight { Directional, Point };

/// A lamp at its object's place, or the sun, which shines along the object's forward direction. Only one sun is drawn:
/// see Environment.
class Light final : public Component {
public:
    static void Describe(Fields& fields);

    eLight kind = eLight::Point;
    Color color;
    float intensity = 1;
    /// Lamps: nothing is lit beyond it.
    float range = 3;

    static const std::vector<Light*>& All();
    /// Red, green, blue in linear light.
    Vec3 Brightness() const;

    void OnEnabled() override;
    void OnDisabled() override;
};
