/*
 * Hooks into the camera's drawing and leads each frame's picture from a pooled texture to the
 * screen. Before drawing, the camera gets that texture as its target; afterwards come the glow,
 * the grab, the effects, the blurs and the final blend, in this order. m_firstRT is the picture as
 * it stands between these steps, and an effect may exchange it for another texture. All textures
 * go back through Release, which spares the grabbed one.
 */
#include "game/looks/render/custom_renderer.h"

#include <cmath>

#include "engine/core/scene_object.h"
#include "engine/device/device.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/render/shader_property.h"
#include "game/looks/render/mobile_bloom.h"
#include "game/looks/render/post_process_base.h"

namespace {

struct DpiRatio {
    float dpi, ratio;
};
// Must stay sorted by dpi, because GetFactorByDpi takes the first entry that is not below the
// given density.
constexpr DpiRatio kDpiRatios[] = {{240, 0.9f}, {320, 0.75f}, {480, 0.5f}, {640, 0.4f}};

}  // namespace

void CustomRenderer::Describe(Fields& fields) {
    using C = CustomRenderer;
    fields.Add<&C::RenderTextureResolutionFactor, &C::autoAdjustFactorByDpi, &C::blurIterations, &C::blurUpdateRate>();
}

float CustomRenderer::GetFactorByDpi(float dpi) {
    if (dpi <= 0) return 0;
    dpi = std::nearbyint(dpi);
    // Up to 240 both ends are the first entry, which gives 0.9.
    const DpiRatio* below = kDpiRatios;
    for (const DpiRatio& above : kDpiRatios) {
        // 400 lies halfway between 320 and 480, so the result is halfway between 0.75 and 0.5,
        // which is 0.625.
        if (dpi <= above.dpi) return Lerp(below->ratio, above.ratio, InverseLerp(below->dpi, above.dpi, dpi));
        below = &above;
    }
    return below->ratio;
}

void CustomRenderer::OnCreated() {
    // Camera, glow and effects must already be on the object: they are looked up only here, and an
    // effect added later is not run.
    m_mainCamera = Get<Camera>();
    m_bloomComponent = Get<MobileBloom>();
    for (Component* component : object().components())
        if (auto* effect = dynamic_cast<PostProcessBase*>(component)) m_postProcessList.push_back(effect);
    m_mainCamera->beforeDrawing.Add(Bind([this] { OnBeforeDrawing(); }));
    m_mainCamera->afterDrawing.Add(Bind([this] { OnAfterDrawing(); }));
}

void CustomRenderer::OnStart() {
    const float factor = autoAdjustFactorByDpi ? GetFactorByDpi(Device::ScreenDpi()) : 0;
    // A density that is not known gives 0 and leaves the factor as it was set.
    if (factor > 0) RenderTextureResolutionFactor = factor;
}

// ---- Each frame

void CustomRenderer::OnBeforeDrawing() {
    const float factor = RenderTextureResolutionFactor * RenderQuality::current().resolution;
    const Vec2 size = glm::round(Vec2(Screen::size()) * factor);
    m_firstRT = RenderTexturePool::Get(int(size.x), int(size.y), 24, MobileBloom::SupportedHdrFormat());
    m_mainCamera->SetTarget(m_firstRT);
}

void CustomRenderer::OnAfterDrawing() {
    m_mainCamera->SetTarget(nullptr);
    // Has to precede PostProcess, so that the glow comes from the untouched scene; the bloom
    // component holds it until the blend at the end.
    m_bloomComponent->UpdateBloom(m_firstRT);
    if (needGrab_refCount > 0) Grab();
    PostProcess();
    // Machines that are too slow for a glow have tinted panels instead of frosted ones.
    if (!RenderQuality::current().bloom) {
        _blur.Forget();
        _strongBlur.Forget();
    } else {
        if (needBlur_refCount > 0) _blur.Update(m_firstRT, *m_bloomComponent, blurIterations, blurUpdateRate);
        if (needStrongBlur_refCount > 0)
            _strongBlur.Update(m_firstRT, *m_bloomComponent, blurIterations, blurUpdateRate);
    }
    // Without a destination this draws to the screen.
    m_bloomComponent->OnPostRenderAdditiveBloom(m_firstRT, nullptr);
    Release(std::exchange(m_firstRT, nullptr));
}

/// The next frame samples it, so it stays out of the pool until another one takes its place.
void CustomRenderer::Grab() {
    RenderTexturePool::Release(_grabTexture);
    _grabTexture = m_firstRT;
    for (const char* name : {"_GrabTexture", "_GrabTextureMobile"})
        Shader::SetGlobalTexture(ShaderPropertyId(name), _grabTexture);
}

void CustomRenderer::Release(const RenderTextureRef& texture) {
    // Grab hands the grabbed texture back itself, one grab later. Released here too, it would
    // return to the pool twice and could be drawn over while it is still being sampled.
    if (texture != _grabTexture) RenderTexturePool::Release(texture);
}

void CustomRenderer::PostProcess() {
    for (const Ref<PostProcessBase>& effect : m_postProcessList) {
        if (!effect->activeAndEnabled() || !effect->PrepareMaterial()) continue;
        if (!effect->UseSecondRT()) {
            // Such an effect gets no second texture and has to leave its result in the first.
            effect->OnPostProcess(m_firstRT, nullptr);
            continue;
        }
        const RenderTextureRef second = RenderTexturePool::Get(m_firstRT->width(), m_firstRT->height(),
                                                               m_firstRT->depthBits(), m_firstRT->format());
        effect->OnPostProcess(m_firstRT, second.get());
        // The result becomes the picture that the next effect reads. The old one may be the
        // texture that was just grabbed, which is why it goes through Release and not straight to
        // the pool.
        Release(std::exchange(m_firstRT, second));
    }
}
