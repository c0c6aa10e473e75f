#pragma once
#include "engine/content/assets.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/draw/surface.h"

/// Health in segments, with a trail of what was just lost. The trail stays until `UpdateLerpDamage` shortens it.
class EnergyBar final : public Graphic {
public:
    static void Describe(Fields& fields);

    Asset<Surface> fill, trail;  ///< none: only the marks
    /// One mark for so much health; 0: none.
    float segment = 0;
    /// What was lost, as long as it is still shown.
    float damage = 0;

    float maxValue() const { return _maxValue; }
    void SetMaxValue(float value) { _maxValue = value; }
    float value() const { return _value; }
    /// Less joins the trail, more ends it.
    void SetValue(float value);

    bool IsDamageZero() const { return damage == 0; }
    /// One frame's step of the trail towards nothing.
    void UpdateLerpDamage();

    bool Refresh() override;

private:
    struct Drawn {
        Area area;
        float value, maxValue, damage, segment;

        bool operator==(const Drawn&) const = default;
    };

    float _maxValue = 1;
    float _value = 1;
    Drawn _drawn{};
};
