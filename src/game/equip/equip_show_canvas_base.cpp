/*
 * Puts the camera on the stage of the tools when a screen opens and takes it back on closing, with
 * a short glide at the end of the way in.
 */
#include "game/equip/equip_show_canvas_base.h"

#include "engine/core/scene_object.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/custom_follow_camera.h"

namespace {

constexpr float kGlideWay = 1;
constexpr float kGlideSeconds = 0.4f;

/// The stage is seen above the list: a longer screen, whose middle is further down, must not move it there.
StagePose KeepAtTop(StagePose pose, float fieldOfView) {
    // Tangents of half the angle are half heights at distance 1. From 43 to 50 degrees that is
    // 0.466 - 0.394 = 0.072, a turn of about 4.1 degrees; equal angles turn nothing.
    const float more = std::tan(CameraFovController::StageFovOnScreen(fieldOfView) / 2 * kDegrees) -
                       std::tan(fieldOfView / 2 * kDegrees);
    pose.rotation = pose.rotation * Euler(std::atan(more) / kDegrees, 0, 0);
    return pose;
}

}  // namespace

void EquipShowCanvasBase::Describe(Fields& fields) {
    LobbyScreen::Describe(fields);
    using E = EquipShowCanvasBase;
    fields.Add<&E::equipInfoGroundPrefab, &E::infoCameraTransform, &E::infoCameraFov>();
}

void EquipShowCanvasBase::SetInfoCameraMode(bool enable) {
    if (enable == _camera.isEntered()) return;
    // A glide still running would go on moving the camera after Leave.
    _tweenReferenceForLocalMove.Kill();
    if (!enable) return _camera.Leave();
    _camera.Enter(equipInfoGroundPrefab, rootOffsetPosition, KeepAtTop(infoCameraTransform, infoCameraFov),
                  infoCameraFov);
    // The last step is a glide.
    SceneObject& camera = CustomFollowCamera::instance().object();
    // Read after Enter, because this is where the glide has to end.
    const Vec3 place = camera.transform.localPosition();
    camera.transform.SetLocalPosition(place - infoCameraTransform.rotation * kForward * kGlideWay);
    _tweenReferenceForLocalMove = Tween::MoveLocal(Ref<SceneObject>(camera), place, kGlideSeconds);
}
