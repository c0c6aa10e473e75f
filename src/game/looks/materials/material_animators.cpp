/*
 * The concrete animators: each supplies a property and its value over time, while MaterialAnimator
 * finds the materials and writes to them. UVCurve also replaces reading and writing, because its
 * value is a texture offset and not a plain vector.
 */
#include "game/looks/materials/material_animators.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/shader_property.h"

// ---- What glows

void EmissiveUpdater::Describe(Fields& fields) {
    MaterialAnimator::Describe(fields);
    fields.Add<&EmissiveUpdater::emissiveColor, &EmissiveUpdater::emissiveSpeed, &EmissiveUpdater::emissiveBase,
               &EmissiveUpdater::emissiveRange>();
}

int EmissiveUpdater::property() const {
    static const int s_emissiveColor = ShaderPropertyId("_EmissiveColor");
    return s_emissiveColor;
}

bool EmissiveUpdater::Drives(const Renderer& renderer) const {
    const auto* other = renderer.Get<EmissiveUpdater>();
    // A renderer with an updater of its own is left to that one; otherwise both would write the
    // same property.
    return !other || other == this;
}

Vec4 EmissiveUpdater::ValueAt(float seconds) const {
    // With the defaults it is 0.6 at the start, 0.8 after one second, 1 after two and 0.6 again
    // after four. The speed is a divisor and must not be 0.
    const float brightness = PingPong(seconds / emissiveSpeed, 1) * emissiveRange + emissiveBase;
    return Vec4(emissiveColor.r, emissiveColor.g, emissiveColor.b, emissiveColor.a) * brightness;
}

// ---- Curves

void PropertyCurve::Describe(Fields& fields) {
    MaterialAnimator::Describe(fields);
    fields.Add<&PropertyCurve::propertyName, &PropertyCurve::curve>();
}

int PropertyCurve::property() const {
    // Looked up at each call, since every component may name another property; a static, as for
    // the emissive colour, would keep the first name for all.
    return ShaderPropertyId(propertyName);
}

void UVCurve::Describe(Fields& fields) {
    MaterialAnimator::Describe(fields);
    fields.Add<&UVCurve::propertyName, &UVCurve::curveU, &UVCurve::curveV>();
}

int UVCurve::property() const {
    return ShaderPropertyId(propertyName);
}

Vec4 UVCurve::ValueAt(float seconds) const {
    return Vec4(curveU.Evaluate(seconds), curveV.Evaluate(seconds), 0, 0);
}

Vec4 UVCurve::Read(const Material& material) const {
    return Vec4(material.GetTextureOffset(property()), 0, 0);
}

void UVCurve::Write(Material& material, const Vec4& value) const {
    material.SetTextureOffset(property(), Vec2(value));
}
