/*
 * Flies the camera between the view it had and a close one. CenterOn and Hide only set the target
 * and the time left; UpdateLerp moves the camera frame by frame and, after a Hide, switches the
 * screen off on arrival. CenterOn must come first, since Hide returns to the view it saved.
 */
#include "game/showcase/detail_show_canvas_base.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/battle/custom_follow_camera.h"

namespace {

constexpr float kLongestFlight = 3;
constexpr float kReturnSeconds = 0.2f;
constexpr float kSpeed = 6;
constexpr float kReturnSpeed = 12;

}  // namespace

void DetailShowCanvasBase::Describe(Fields& fields) {
    fields.Add<&DetailShowCanvasBase::infoCameraTransform>();
}

void DetailShowCanvasBase::CenterOn() {
    Tween::KillAllOf(CustomFollowCamera::instance().object());  // it may not have arrived yet
    _origPosition = StageCamera::view().position;
    _origRotation = StageCamera::view().rotation;
    _targetPosition = StageCamera::place() + infoCameraTransform.position;
    _targetRotation = infoCameraTransform.rotation;
    _reservedHide = false;
    _lerpRemainTime = kLongestFlight;
}

void DetailShowCanvasBase::Hide(float overrideLerpTime) {
    // A second call would start the time anew and put off the closing.
    if (_reservedHide) return;
    _targetPosition = _origPosition;
    _targetRotation = _origRotation;
    _reservedHide = true;
    _lerpRemainTime = overrideLerpTime > 0 ? overrideLerpTime : kReturnSeconds;
}

void DetailShowCanvasBase::UpdateLerp() {
    if (_lerpRemainTime <= 0) return;
    Transform& camera = CustomFollowCamera::instance().transform();
    // A share of the distance still left, so the flight slows down towards its end. At 60 frames a
    // second it is 6/60 = 0.1 on the way in and 12/60 = 0.2 on the way back.
    const float step = Time::delta() * (_reservedHide ? kReturnSpeed : kSpeed);
    camera.SetPose(Lerp(camera.position(), _targetPosition, step), Slerp(camera.rotation(), _targetRotation, step));
    _lerpRemainTime -= Time::delta();
    if (_lerpRemainTime > 0) return;
    _lerpRemainTime = 0;
    // Shares of a remainder hardly ever reach the end, so the last frame sets the exact pose.
    camera.SetPose(_targetPosition, _targetRotation);
    if (_reservedHide) object().SetActive(false);
}
