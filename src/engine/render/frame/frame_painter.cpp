/*
 * Leads one frame from start to end: it readies the device and the shaders, paints the scene, lays
 * the interface over it, hands out a picture if one was asked for, and presents. The scene goes
 * into a picture from the pool and through Bloom to the screen, unless the camera has a target of
 * its own. The quality settings decide size and effects, and the time spent on a frame is reported
 * back to them.
 */
#include "engine/render/frame/frame_painter.h"

#include <GLES3/gl3.h>

#include <chrono>

#include "engine/render/frame/render_quality.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/scene_painter.h"
#include "engine/render/screenshot.h"

namespace {

// Shared by warming up and painting, so that what is prepared is what will be drawn.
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
    // A small picture of the same format as the real one takes the same way through scene and
    // bloom. What this leaves on the screen is painted over by the frame that follows.
    const RenderTextureRef scene = RenderTexturePool::Get(64, 64, 24, eTextureFormat::R11G11B10F);
    _scene->WarmUp(*scene, SceneOptions());
    ShowWithBloom(scene);
    RenderTexturePool::Release(scene);
    _preparedFor = {RenderQuality::level(), GraphicsDevice::context()};
}

void FramePainter::Paint() {
    GraphicsDevice* device = GraphicsDevice::Current();
    if (!device) return;
    const auto start = std::chrono::steady_clock::now();
    device->BeginFrame();
    // A picture that was asked for stays asked for, until a frame gets through.
    if (GraphicsDevice::context() == 0) return;  // taken away, and not to be had again yet
    // The first frame always differs: `_preparedFor` starts with context 0, which has just been
    // ruled out.
    if (_preparedFor != std::pair(RenderQuality::level(), GraphicsDevice::context())) PreparePrograms();
    if (Camera* camera = FrameDrawer::AnyHidesScene() ? nullptr : Camera::main()) {
        PaintScene(*camera);
        device->BindScreen();
    } else {
        device->BindScreen();
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    FrameDrawer::DrawAllOnScreen(device->size());
    // Read after the interface and before presenting. The receiver is taken out first, so one that
    // asks for another picture gets the next frame.
    if (_receiver) std::exchange(_receiver, nullptr)(ReadTarget(device->size()));
    device->Present();
    // Drawing runs beside the program; showing a picture waits until the one before is done.
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - start;
    if (!device->offscreen()) RenderQuality::ObserveFrame(spent.count());
}

void FramePainter::PaintScene(Camera& camera) {
    // Comes before the target is looked at, so a listener can still set one.
    camera.beforeDrawing();
    RenderTextureRef own;
    if (!camera.target()) {
        // At resolution 0.75 a screen of 120 by 160 is painted as 90 by 120.
        const Vec2 size = glm::round(Vec2(GraphicsDevice::Current()->size()) * RenderQuality::current().resolution);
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
    // Four sizes, widened by the half step. For a scene of 120 by 160 they begin at 30 by 40.
    constexpr float kSteps = 4.5f;
    const RenderTextureRef glow = _bloom.MakeGlow(scene, {scene->width() / 4, scene->height() / 4}, kSteps);
    _bloom.Show(scene, glow, nullptr);
    RenderTexturePool::Release(glow);
}
