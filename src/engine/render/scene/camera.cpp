/*
 * Keeps the enabled cameras in the order they were switched on, and converts between the world,
 * the picture and window pixels. View builds the matrix for drawing and includes the shake.
 * ScreenPointToRay and WorldToScreenPoint use the calm pose and undo each other, so they have to
 * change together.
 */
#include "engine/render/scene/camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"

namespace {
std::vector<Camera*> s_cameras;
}

void Camera::Describe(Fields& fields) {
    fields.Add<&Camera::fieldOfView, &Camera::nearPlane, &Camera::farPlane, &Camera::background, &Camera::layers,
               &Camera::beforeDrawing, &Camera::afterDrawing>();
}

Camera* Camera::main() {
    return s_cameras.empty() ? nullptr : s_cameras.back();
}

void Camera::OnEnabled() {
    s_cameras.push_back(this);
}

void Camera::OnDisabled() {
    // Removes it wherever it stands in the list; if it was the main one, the camera enabled before
    // it takes over.
    std::erase(s_cameras, this);
}

CameraView Camera::View(glm::ivec2 targetSize) const {
    CameraView view;
    // Multiplied from the right, the turn is about the camera's own axes, and the shift below
    // follows the axes already turned.
    const Quat rotation = transform().rotation() * Euler(_pictureTurn);
    view.position = transform().position() + rotation * _pictureShift;
    view.right = rotation * kRight;
    view.up = rotation * kUp;
    view.forward = rotation * kForward;
    view.targetSize = targetSize;
    view.layers = unsigned(layers);
    const Mat4 projection = glm::perspectiveLH_NO(fieldOfView * kDegrees, aspect > 0 ? aspect : Screen::aspect(),
                                                  std::max(nearPlane, 0.01f), farPlane);
    view.viewProjection = projection * glm::lookAtLH(view.position, view.position + view.forward, view.up);
    // With near 1 and far 120 this is 121 / 119, about 1.017.
    view.depthSlope = projection[2][2];
    // Reads viewProjection, so it has to come after it.
    view.FindSides();
    return view;
}

Ray Camera::ScreenPointToRay(const Vec2& pixel) const {
    // From pixels to -1..1: in a window 540 wide, x = 405 gives 0.5.
    const Vec2 place = pixel / Vec2(Screen::size()) * 2.f - 1.f;
    const float height = std::tan(fieldOfView * kDegrees / 2);
    const Vec3 direction = transform().forward() + transform().right() * (place.x * height * Screen::aspect()) +
                           transform().up() * (place.y * height);
    return {transform().position(), Normalize(direction)};
}

Vec3 Camera::WorldToScreenPoint(const Vec3& point) const {
    const Vec3 way = point - transform().position();
    const float depth = glm::dot(way, transform().forward());
    // Half the height seen at that depth: 27 degrees at 10 metres give about 2.4, so a point 1.2
    // above the axis lands at three quarters of the window. The lower bound prevents a division by
    // zero in the camera's plane.
    const float height = std::tan(fieldOfView * kDegrees / 2) * std::max(std::abs(depth), 1e-4f);
    const Vec2 place(glm::dot(way, transform().right()) / (height * Screen::aspect()),
                     glm::dot(way, transform().up()) / height);
    return {(place * 0.5f + 0.5f) * Vec2(Screen::size()), depth};
}
