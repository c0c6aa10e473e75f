/*
 * Makes the glow of a frame and lays it over the picture in two steps that belong together.
 * UpdateBloom keeps the glow in _finalBloom, and OnPostRenderAdditiveBloom shows it and returns it
 * to the pool, so each frame needs both in this order. The dirt intensity is set relative to a
 * saved default, with a count of those who still want it changed.
 */
#include "game/looks/render/mobile_bloom.h"

#include <cmath>

#include "engine/render/scene/screen.h"

namespace {

float ToLinear(float gamma) {
    // The sRGB curve, continued above 1: a threshold of 1.3 becomes about 1.82, and a maximum of
    // 2.05 about 5.25.
    return gamma <= 0.04045f ? gamma / 12.92f : std::pow((gamma + 0.055f) / 1.055f, 2.4f);
}

}  // namespace

void MobileBloom::Describe(Fields& fields) {
    using M = MobileBloom;
    fields.Add<&M::RenderTextureResolutoinFactor, &M::bloomIntensity, &M::bloomThreshold, &M::bloomBrightnessMax,
               &M::DirtIntensity>();
}

eTextureFormat MobileBloom::SupportedHdrFormat() {
    // The first choice takes four bytes a pixel, the fallback eight.
    return RenderTexture::CanDrawTo(eTextureFormat::R11G11B10F) ? eTextureFormat::R11G11B10F : eTextureFormat::Rgba16F;
}

void MobileBloom::UpdateBloom(const RenderTextureRef& source) {
    const Vec2 size = Vec2(Screen::size() / 2) * RenderTextureResolutoinFactor;
    _bloom.threshold = ToLinear(bloomThreshold);
    _bloom.brightnessMax = ToLinear(bloomBrightnessMax);
    // Grows by one with each doubling of the height: 256 gives 7. The lower bound of 2 keeps it
    // from falling below 0.
    _finalBloom = _bloom.MakeGlow(source, glm::ivec2(size), std::log2(std::max(size.y, 2.f)) - 1);
}

void MobileBloom::OnPostRenderAdditiveBloom(const RenderTextureRef& source, RenderTexture* destination) {
    _bloom.intensity = bloomIntensity;
    _bloom.dirtIntensity = DirtIntensity;
    _bloom.Show(source, _finalBloom, destination);
    RenderTexturePool::Release(std::exchange(_finalBloom, nullptr));
}

void MobileBloom::ShowPlain(const RenderTextureRef& source, RenderTexture& destination) {
    // No glow is passed, so the one held for the end of the frame is left alone.
    _bloom.Show(source, nullptr, &destination);
}

void MobileBloom::AdjustDirtIntensity(float adjust, bool useRefCount) {
    if (useRefCount) ++_adjustDirtIntensityRefCount;
    DirtIntensity = _defaultDirtIntensity + adjust;
}

void MobileBloom::ResetDirtIntensity(bool useRefCount) {
    // Others still want the change. Without counting, the default returns at once, whoever else is
    // waiting.
    if (useRefCount && --_adjustDirtIntensityRefCount > 0) return;
    DirtIntensity = _defaultDirtIntensity;
}
