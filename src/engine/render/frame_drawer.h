#pragma once
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

/// From where a picture is seen. Valid for one frame.
struct CameraView {
    glm::mat4 viewProjection{1.f};
    glm::vec3 position{0.f};
    glm::vec3 right{1.f, 0.f, 0.f};
    glm::vec3 up{0.f, 1.f, 0.f};
    glm::vec3 forward{0.f, 0.f, 1.f};
    /// Pixels of the picture that is drawn, which can be fewer than the window has.
    glm::ivec2 targetSize{0, 0};
    unsigned layerMask = ~0u;
};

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

    static void DrawAllInScene(const CameraView& view);
    static void DrawAllOnScreen(glm::ivec2 size);

private:
    int _order;
};
