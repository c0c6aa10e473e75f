#pragma once
#include <glm/vec2.hpp>

struct CameraView;

/// Draws by itself with a program and a stream of its own, at its place within the frame: the interface does.
/// Registered as long as it lives; lower orders first.
class FrameDrawer {
public:
    explicit FrameDrawer(int order = 0);
    virtual ~FrameDrawer();
    FrameDrawer(const FrameDrawer&) = delete;

    /// Within the scene, after its transparent things: depth is tested against it, bloom and blurs see it. Colours are
    /// linear here.
    virtual void DrawInScene(const CameraView& /*view*/) {}
    /// On the finished picture, in window pixels. Colours are sRGB here.
    virtual void DrawOnScreen(glm::ivec2 /*size*/) {}

    /// Whether nothing of the scene can be seen below it, so that it need not be drawn.
    virtual bool HidesScene() { return false; }

    static bool AnyHidesScene();
    static void DrawAllInScene(const CameraView& view);
    static void DrawAllOnScreen(glm::ivec2 size);

private:
    int _order;
};
