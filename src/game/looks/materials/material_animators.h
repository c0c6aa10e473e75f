#pragma once
#include <string>

#include "engine/core/curve.h"
#include "game/looks/materials/material_animator.h"

/// What glows grows brighter and darker, to and fro. Another one below drives its own renderer.
class EmissiveUpdater final : public MaterialAnimator {
public:
    static void Describe(Fields& fields);

    Color emissiveColor;
    float emissiveSpeed = 2;  // seconds from dark to bright
    float emissiveBase = 0.6f;
    float emissiveRange = 0.4f;

protected:
    Vec4 ValueAt(float seconds) const override;
    int property() const override;
    bool Drives(const Renderer& renderer) const override;
};

/// A number follows a curve.
class PropertyCurve final : public MaterialAnimator {
public:
    static void Describe(Fields& fields);

    std::string propertyName;
    Curve curve;

protected:
    Vec4 ValueAt(float seconds) const override { return Vec4(curve.Evaluate(seconds), 0, 0, 0); }
    int property() const override;
};

/// A texture moves over its surface, in its own widths and heights.
class UVCurve final : public MaterialAnimator {
public:
    static void Describe(Fields& fields);

    std::string propertyName;
    Curve curveU;
    Curve curveV;

protected:
    Vec4 ValueAt(float seconds) const override;
    int property() const override;
    Vec4 Read(const Material& material) const override;
    void Write(Material& material, const Vec4& value) const override;
};
