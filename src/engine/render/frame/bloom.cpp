/*
 * Turns the light parts of a scene into a soft glow and finishes the picture with it. MakeGlow
 * filters the scene into a small picture, halves it step by step and joins the sizes again on the
 * way up. Show comes second and takes that glow, or null when there is none. Both work through one
 * material and empty its base texture when they have drawn.
 */
#include "engine/render/frame/bloom.h"

#include <cmath>

#include "engine/render/frame/lens_dirt.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/material/blit.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"

namespace {

/// The passes of the shader "Bloom".
enum ePass { ePrefilter, eDown, eUp, eCopy, eComposite };

constexpr int kMostSteps = 16;

const int s_threshold = ShaderPropertyId("_Threshold"), s_brightnessMax = ShaderPropertyId("_BrightnessMax");
const int s_sampleScale = ShaderPropertyId("_SampleScale"), s_intensity = ShaderPropertyId("_Intensity");
const int s_baseTexture = ShaderPropertyId("_BaseTex"), s_dirtTexture = ShaderPropertyId("_DirtTex");
const int s_dirtIntensity = ShaderPropertyId("_DirtIntensity");

void SetKeyword(Material& material, const char* keyword, bool on) {
    if (on == material.IsKeywordEnabled(keyword)) return;
    on ? material.EnableKeyword(keyword) : material.DisableKeyword(keyword);
}

}  // namespace

Bloom::Bloom() = default;
Bloom::~Bloom() = default;

// Made at the first call, so building a Bloom needs no shader yet.
Material& Bloom::material() {
    if (!_material) _material = std::make_unique<Material>(*Shader::Find("Bloom"));
    return *_material;
}

RenderTextureRef Bloom::MakeGlow(const RenderTextureRef& scene, glm::ivec2 size, float steps) {
    if (!RenderQuality::current().bloom) return nullptr;
    // With 4.5 steps there are 4 sizes, and the half left over raises the sample scale from 0.25
    // to 0.5. Below 1 there is still one size.
    const int count = std::clamp(int(steps), 1, kMostSteps);
    Material& bloom = material();
    bloom.SetFloat(s_threshold, threshold);
    bloom.SetFloat(s_brightnessMax, brightnessMax);
    // Parts of a step widen the glow, so that it does not jump with the size of the window.
    bloom.SetFloat(s_sampleScale, (0.5f + std::max(steps - float(count), 0.f)) * 0.5f);

    std::array<RenderTextureRef, kMostSteps> levels;
    for (int i = 0; i < count; ++i) {
        levels[i] = RenderTexturePool::Get(size.x >> i, size.y >> i, 0, scene->format());
        Blit(i ? levels[i - 1] : scene, levels[i].get(), &bloom, i ? eDown : ePrefilter);
    }
    // Put together again on the way up.
    RenderTextureRef glow = levels[count - 1];
    for (int i = count - 2; i >= 0; --i) {
        // Taken before its two sources go back, so the pool cannot hand out a picture that is
        // still being read. The last one stays out, in the size of level 0, for the caller.
        const RenderTextureRef wider =
            RenderTexturePool::Get(levels[i]->width(), levels[i]->height(), 0, scene->format());
        bloom.SetTexture(s_baseTexture, levels[i]);
        Blit(glow, wider.get(), &bloom, eUp);
        RenderTexturePool::Release(levels[i]);
        RenderTexturePool::Release(glow);
        glow = wider;
    }
    bloom.SetTexture(s_baseTexture, nullptr);
    return glow;
}

void Bloom::Show(const RenderTextureRef& scene, const RenderTextureRef& glow, RenderTexture* target) {
    Material& bloom = material();
    // Edges are smoothed on the way to the screen, not in a picture given as `target`.
    SetKeyword(bloom, "FXAA", RenderQuality::current().smoothEdges && !target);
    SetKeyword(bloom, "DIRT", glow && dirtIntensity > 0);
    // The dirt is made when it is first needed and then stays in the material.
    if (glow && dirtIntensity > 0 && !bloom.GetTexture(s_dirtTexture)) bloom.SetTexture(s_dirtTexture, MakeLensDirt());
    bloom.SetFloat(s_dirtIntensity, dirtIntensity);
    // Without a glow the scene itself is the source below, at intensity 0.
    bloom.SetFloat(s_intensity, glow ? std::max(intensity, 0.f) : 0);
    bloom.SetTexture(s_baseTexture, scene);
    Blit(glow ? glow : scene, target, &bloom, eComposite);
    bloom.SetTexture(s_baseTexture, nullptr);
}
