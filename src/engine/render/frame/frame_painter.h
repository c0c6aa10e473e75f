#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/render/frame/bloom.h"

class Camera;
class ScenePainter;
struct Picture;

/// Draws each frame: the scene as the main camera sees it, then the interface. Does nothing without a device.
class FramePainter final {
public:
    FramePainter();
    ~FramePainter();

    void Paint();
    /// The next frame, when it is finished.
    void TakePicture(std::function<void(const Picture&)> receiver) { _receiver = std::move(receiver); }

    const ScenePainter& scene() const { return *_scene; }

private:
    /// Everything is compiled at the first frame, after a change of the quality and after a lost context, never while
    /// something is first drawn.
    void PreparePrograms();
    void PaintScene(Camera& camera);
    void ShowWithBloom(const RenderTextureRef& scene);

    std::unique_ptr<ScenePainter> _scene;
    Bloom _bloom;
    std::function<void(const Picture&)> _receiver;
    std::pair<int, int> _preparedFor{-1, 0};  // quality, context
};
