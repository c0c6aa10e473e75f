#include "engine/render/frame/frame_painter.h"

#include <GLES3/gl3.h>

#include <chrono>

#include "engine/render/frame/render_quality.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/blit.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/scene_painter.h"
#include "engine/render/screenshot.h"
#include "engine/render/shader_property.h"

namespace {

/// The passes of the shader "Bloom".
enum eBloomPass { ePrefilter, eDown, eUp, eCopy, eComposite };

ScenePainter::Options SceneOptions() {
    const RenderQuality& quality = RenderQuality::current();
    return {.shadowSide = quality.shadowSide, .outlines = quality.outlines};
}

}  // namespace

FramePainter::FramePainter() : _scene(std::make_unique<ScenePainter>()) {}
FramePainter::~FramePainter() = default;

void FramePainter::PreparePrograms() {
    if (!GraphicsDevice::Current()) return;
    Shader::PrepareAll();
    const RenderTextureRef scene = RenderTexturePool::Get(64, 64, 24, eTextureFormat::R11G11B10F);
    _scene->WarmUp(*scene, SceneOptions());
    ShowWithBloom(scene);
    RenderTexturePool::Release(scene);
    _preparedFor = RenderQuality::level();
}

void FramePainter::Paint() {
    GraphicsDevice* device = GraphicsDevice::Current();
    if (!device) return;
    const auto start = std::chrono::steady_clock::now();
    device->BeginFrame();
    if (_preparedFor != RenderQuality::level()) PreparePrograms();
    if (Camera* camera = FrameDrawer::AnyHidesScene() ? nullptr : Camera::main()) {
        PaintScene(*camera);
        device->BindScreen();
    } else {
        device->BindScreen();
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    FrameDrawer::DrawAllOnScreen(device->size());
    if (_receiver) std::exchange(_receiver, nullptr)(ReadTarget(device->size()));
    device->Present();
    // Drawing runs beside the program; showing a picture waits until the one before is done.
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - start;
    if (!device->offscreen()) RenderQuality::ObserveFrame(spent.count());
}

void FramePainter::PaintScene(Camera& camera) {
    camera.beforeDrawing();
    RenderTextureRef own;
    if (!camera.target()) {
        const Vec2 size = glm::round(Vec2(GraphicsDevice::Current()->size()) * RenderQuality::sceneResolution());
        own = RenderTexturePool::Get(int(size.x), int(size.y), 24, eTextureFormat::R11G11B10F);
    }
    RenderTexture& target = own ? *own : *camera.target();
    _scene->Paint(camera, target, SceneOptions());
    if (own) {
        ShowWithBloom(own);
        RenderTexturePool::Release(own);
    }
    camera.afterDrawing();
}

void FramePainter::ShowWithBloom(const RenderTextureRef& scene) {
    constexpr int kLevels = 4;
    static const int s_baseTexture = ShaderPropertyId("_BaseTex"), s_intensity = ShaderPropertyId("_Intensity");
    if (!_bloom) _bloom = std::make_unique<Material>(*Shader::Find("Bloom"));
    const RenderQuality& quality = RenderQuality::current();
    quality.smoothEdges ? _bloom->EnableKeyword("FXAA") : _bloom->DisableKeyword("FXAA");

    // Bright parts, ever smaller and wider, then put together again on the way up.
    std::array<RenderTextureRef, kLevels> levels;
    RenderTextureRef glow;
    if (quality.bloom) {
        for (int i = 0; i < kLevels; ++i) {
            const int divisor = 4 << i;
            levels[i] = RenderTexturePool::Get(scene->width() / divisor, scene->height() / divisor, 0, scene->format());
            Blit(i ? levels[i - 1] : scene, levels[i].get(), _bloom.get(), i ? eDown : ePrefilter);
        }
        glow = levels[kLevels - 1];
        for (int i = kLevels - 2; i >= 0; --i) {
            const RenderTextureRef wider =
                RenderTexturePool::Get(levels[i]->width(), levels[i]->height(), 0, scene->format());
            _bloom->SetTexture(s_baseTexture, levels[i]);
            Blit(glow, wider.get(), _bloom.get(), eUp);
            RenderTexturePool::Release(glow);
            glow = wider;
        }
    }
    _bloom->SetFloat(s_intensity, glow ? 0.5f : 0);
    _bloom->SetTexture(s_baseTexture, scene);
    Blit(glow ? glow : scene, nullptr, _bloom.get(), eComposite);
    _bloom->SetTexture(s_baseTexture, nullptr);
    RenderTexturePool::Release(glow);
    for (const RenderTextureRef& level : levels) RenderTexturePool::Release(level);
}
