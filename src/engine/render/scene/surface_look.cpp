/*
 * Packs what a material says, with the entries of a property block laid over it, into the bytes
 * that each instance carries. Pass then chooses the surface pass from these bytes and the
 * material's keywords, so a difference too small for a byte counts as none. StepBack darkens a
 * look that is already packed.
 */
#include "engine/render/scene/surface_look.h"

#include "engine/render/material/material.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/shader_property.h"

namespace {

struct Ids {
    int color = ShaderPropertyId("_Color");
    int flash = ShaderPropertyId("_ColorIntensity");
    int emissive = ShaderPropertyId("_EmissiveColor");
    int rimPower = ShaderPropertyId("_RimPower");
    int rimDirection = ShaderPropertyId("_RimDirAdjust");
    int cutoff = ShaderPropertyId("_EdgeCutoff");
    std::array<int, 3> hues{ShaderPropertyId("_HueC"), ShaderPropertyId("_HueCI"), ShaderPropertyId("_HueCB")};
    int outlineColor = ShaderPropertyId("_OutlineColor");
    int outlineWidth = ShaderPropertyId("_OutlineWidth");
};

const Ids& Properties() {
    static const Ids s_ids;
    return s_ids;
}

std::uint8_t Pack(float value) {
    // Clamped first, since a larger value would wrap around in a byte. 0.5 becomes 128.
    return std::uint8_t(std::lround(Clamp01(value) * 255));
}

std::int8_t PackSigned(float value) {
    // 127 on both sides, so that -1 and 1 are equally far from 0.
    return std::int8_t(std::lround(std::clamp(value, -1.f, 1.f) * 127));
}

}  // namespace

SurfaceLook SurfaceLook::Of(const Material& material, const PropertyBlock& block) {
    const Ids& ids = Properties();
    auto value = [&](int property) {
        // An entry of the block wins even if it is zero; only a missing one leaves the choice to
        // the material.
        const Vec4* over = block.Find(property);
        return over ? *over : material.GetVector(property);
    };
    SurfaceLook look;
    const Vec4 color = value(ids.color), emissive = value(ids.emissive), outline = value(ids.outlineColor);
    const Vec3 rim = Normalize(Vec3(value(ids.rimDirection)));
    for (int i = 0; i < 3; ++i) {
        look.tintFlash[i] = Pack(color[i]);
        look.emissive[i] = Pack(emissive[i]);
        look.rimFlash[i] = PackSigned(rim[i]);
        look.outline[i] = Pack(outline[i]);
    }
    look.tintFlash[3] = Pack(value(ids.flash).x);
    // The division fits -8 to 8 into the byte: a power of 4 is stored as 64.
    look.rimFlash[3] = PackSigned(value(ids.rimPower).x / 8);
    look.outline[3] = Pack(value(ids.outlineWidth).x / 4);
    const float hue = value(ids.hues[0]).x + value(ids.hues[1]).x + value(ids.hues[2]).x;
    // Hues go round in a circle, so only the fraction counts: 1.25 is stored as 0.25, and -0.25 as
    // 0.75.
    look.extra[0] = Pack(hue - std::floor(hue));
    look.extra[1] = Pack(value(ids.cutoff).x);
    look.extra[2] = material.IsKeywordEnabled("_BASERIM") ? 255 : 0;
    look.extra[3] = Pack(outline.a);
    return look;
}

eSurfacePass SurfaceLook::Pass(const Material& material) const {
    if (material.IsKeywordEnabled("_DISSOLVE")) return eSurfacePass::Dissolving;
    const bool glowsAsMade = emissive[0] == 255 && emissive[1] == 255 && emissive[2] == 255;
    // None of these bytes is touched by StepBack, so the pass is the same before and after it.
    const bool plain = tintFlash[3] == 0 && rimFlash[3] == 0 && extra[0] == 0 && extra[2] == 0 && glowsAsMade;
    return plain ? eSurfacePass::Plain : eSurfacePass::Lively;
}

// Multiplies what is there, so a second call darkens further. An amount of 0 changes nothing, and
// fractions are cut off: 255 times 0.5 gives 127.
void SurfaceLook::StepBack(float amount) {
    constexpr Vec3 kShade{0.76f, 0.78f, 0.86f}, kLine{0.66f, 0.5f, 0.6f};
    constexpr float kThinner = 0.7f;
    const Vec3 shade = Lerp(Vec3(1), kShade, amount), line = Lerp(Vec3(1), kLine, amount);
    for (int i = 0; i < 3; ++i) {
        tintFlash[i] = std::uint8_t(float(tintFlash[i]) * shade[i]);
        outline[i] = std::uint8_t(float(outline[i]) * line[i]);
    }
    outline[3] = std::uint8_t(float(outline[3]) * Lerp(1.f, kThinner, amount));
}
