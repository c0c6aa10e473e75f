#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/math.h"
#include "engine/render/render_texture.h"
#include "engine/render/scene/camera_view.h"

class Fields;

/// A line from a point into the world.
struct Ray {
    Vec3 origin{0};
    Vec3 direction{0, 0, 1};
};

/// Sees the scene. Points on the screen are window pixels with y upwards, whatever size the scene is drawn in.
///
/// By itself a frame is drawn to the screen with bloom and anti-aliasing. Who wants the picture in its own hands gives
/// the camera a target in `beforeDrawing` and brings the picture to the screen in `afterDrawing`.
class Camera final : public Component {
public:
    static void Describe(Fields& fields);

    /// Vertical, in degrees.
    float fieldOfView = 27;
    float nearPlane = 1;
    float farPlane = 120;
    /// Width through height of the picture; 0: that of the screen.
    float aspect = 0;
    /// Behind everything. Without alpha the sky of the map is seen.
    Color background{0, 0, 0, 0};
    /// A bit for each layer that is seen.
    int layers = -1;

    Event<> beforeDrawing;
    Event<> afterDrawing;
    const RenderTextureRef& target() const { return _target; }
    void SetTarget(RenderTextureRef target) { _target = std::move(target); }

    /// Metres along its axes and degrees by which the picture is off, while it shakes. Places on the screen stay calm.
    void SetPictureShift(const Vec3& shift, const Vec3& turn) { _pictureShift = shift, _pictureTurn = turn; }

    /// The one that was switched on last; null when there is none.
    static Camera* main();

    Ray ScreenPointToRay(const Vec2& pixel) const;
    /// x, y in pixels, z the depth: below 0 for what is behind the camera.
    Vec3 WorldToScreenPoint(const Vec3& point) const;
    CameraView View(glm::ivec2 targetSize) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    RenderTextureRef _target;
    Vec3 _pictureShift{0};
    Vec3 _pictureTurn{0};
};
