/*
 * Moves the camera to the tool and back again, ending the way in with a short glide.
 */
#include "game/screens/equip/equip_show_canvas_base.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "game/battle/custom_follow_camera.h"

namespace {

constexpr float kGlideWay = 1;
constexpr float kGlideSeconds = 0.4f;

}  // namespace

void EquipShowCanvasBase::Describe(Fields& fields) {
    using E = EquipShowCanvasBase;
    fields("equipInfoGroundPrefab", &E::equipInfoGroundPrefab)("infoCameraTransform", &E::infoCameraTransform);
    fields("infoCameraFov", &E::infoCameraFov);
}

void EquipShowCanvasBase::SetInfoCameraMode(bool enable) {
    if (enable == _camera.isEntered()) return;
    // A glide still running would go on pulling the camera to its old goal.
    _tweenReferenceForLocalMove.Kill();
    if (!enable) return _camera.Leave();
    _camera.Enter(equipInfoGroundPrefab, rootOffsetPosition, infoCameraTransform, infoCameraFov);
    // The last step is a glide.
    SceneObject& camera = CustomFollowCamera::instance().object();
    // Read after `Enter`, which sets the goal. Without rotation and with forward along z, a goal
    // of (0, 2, -5) starts the glide at (0, 2, -6).
    const Vec3 place = camera.transform.localPosition();
    camera.transform.SetLocalPosition(place - infoCameraTransform.rotation * kForward * kGlideWay);
    _tweenReferenceForLocalMove = Tween::MoveLocal(Ref<SceneObject>(camera), place, kGlideSeconds);
}
