/*
 * Draws full-screen effects with one material each, made from a named shader on first use.
 * PrepareMaterial has to succeed first: OnPostProcess dereferences what it returns, so an effect
 * that answers null must not be drawn. Four of the five set their shader values and blit the
 * source into the destination. CameraBlurEffect instead changes the source in place and keeps a
 * copy of the result for its next frame.
 */
#include "game/looks/render/post_effects.h"

#include "engine/render/material/blit.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"

// Asks for the material once and keeps the answer, even a null one, so a failure is not tried
// again in each frame. Later calls ignore the name, which ties an effect to one shader.
Material* PostProcessBase::MaterialOf(const char* shaderName) {
    if (!std::exchange(_asked, true)) _material = Material::Make(shaderName);
    return _material.get();
}

// ---- What was seen before

void CameraBlurEffect::Describe(Fields& fields) {
    fields.Add<&CameraBlurEffect::blendFactor>();
}

Material* CameraBlurEffect::PrepareMaterial() {
    return MaterialOf("PostProcess/CameraBlur");
}

void CameraBlurEffect::OnPostProcess(const RenderTextureRef& source, RenderTexture*) {
    const int width = source->width(), height = source->height();
    // A new target holds no earlier picture, so after a change of size the blending is left out
    // for one frame.
    if (!_accumBlurTarget || _accumBlurTarget->width() != width || _accumBlurTarget->height() != height) {
        _accumBlurTarget = std::make_shared<RenderTexture>(width, height, 0, source->format());
        _firstBlit = true;
    }
    if (!std::exchange(_firstBlit, false)) {
        Material& material = *PrepareMaterial();
        material.SetFloat(ShaderPropertyId("_BlendFactor"), blendFactor);
        Blit(_accumBlurTarget, source.get(), &material, 0);
    }
    // Copied after the blending, so the kept picture already contains those before it and the
    // trail carries on from frame to frame.
    Blit(source, _accumBlurTarget.get());
}

// ---- Colours

void HueEffect::Describe(Fields& fields) {
    fields.Add<&HueEffect::hue>();
}

Material* HueEffect::PrepareMaterial() {
    return MaterialOf("PostProcess/Hue");
}

void HueEffect::OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) {
    Material& material = *PrepareMaterial();
    material.SetFloat(ShaderPropertyId("_Hue"), hue);
    Blit(source, destination, &material, 0);
}

Material* LUT3DEffect::PrepareMaterial() {
    // Without a table MaterialOf is not reached, so a table that is set later still gets its
    // material.
    return lutTexture ? MaterialOf("PostProcess/LUT3D") : nullptr;
}

void LUT3DEffect::OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) {
    Material& material = *PrepareMaterial();
    material.SetTexture(ShaderPropertyId("_LUTTex"), lutTexture);
    Blit(source, destination, &material, 0);
}

// ---- Sharpness

void RGBSplitEffect::Describe(Fields& fields) {
    fields.Add<&RGBSplitEffect::splitPower, &RGBSplitEffect::splitValue>();
}

Material* RGBSplitEffect::PrepareMaterial() {
    return MaterialOf("PostProcess/RGBSplit");
}

void RGBSplitEffect::OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) {
    Material& material = *PrepareMaterial();
    material.SetFloat(ShaderPropertyId("_SplitPower"), splitPower);
    material.SetVector(ShaderPropertyId("_SplitValue"), splitValue);
    Blit(source, destination, &material, 1);
}

void RadialBlurEffect::Describe(Fields& fields) {
    fields.Add<&RadialBlurEffect::blurStrength, &RadialBlurEffect::blurWidth>();
}

Material* RadialBlurEffect::PrepareMaterial() {
    return MaterialOf("PostProcess/RadialBlur");
}

void RadialBlurEffect::OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) {
    Material& material = *PrepareMaterial();
    material.SetFloat(ShaderPropertyId("_BlurStrength"), blurStrength);
    material.SetFloat(ShaderPropertyId("_BlurWidth"), blurWidth);
    Blit(source, destination, &material, 0);
}
