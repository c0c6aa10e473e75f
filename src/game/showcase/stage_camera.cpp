/*
 * Lends the one follow camera to a stage and puts it back. Enter saves the pose, field of view,
 * sharpness and the stage seen before, then Look applies its own; Leave restores what was saved.
 * Each StageCamera keeps its own saved state while the current place and view are shared by all,
 * so stages entered above each other work like a stack and have to be left in reverse order.
 */
#include "game/showcase/stage_camera.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/device/device.h"
#include "engine/ui/events/pointer_event.h"
#include "game/basics/scene_news.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/looks/render/custom_renderer.h"
#include "game/looks/render/mobile_bloom.h"

namespace {

void SetStageFov(float fieldOfView) {
    CameraFovController& controller = CameraFovController::instance();
    controller.stageFov = fieldOfView;
    controller.RefreshFov();
}

StageCamera::Sharpness GetSharpness() {
    if (!CustomRenderer::Exists()) return {};
    const CustomRenderer& renderer = CustomRenderer::instance();
    // Without a renderer GetSharpness answers 1 and 1, and SetSharpness does nothing.
    return {renderer.RenderTextureResolutionFactor, renderer.bloom().RenderTextureResolutoinFactor};
}

void SetSharpness(const StageCamera::Sharpness& sharpness) {
    if (!CustomRenderer::Exists()) return;
    CustomRenderer& renderer = CustomRenderer::instance();
    renderer.RenderTextureResolutionFactor = sharpness.scene;
    renderer.bloom().RenderTextureResolutoinFactor = sharpness.bloom;
}

}  // namespace

void StagePose::Describe(Fields& fields) {
    fields.Add<&StagePose::position, &StagePose::rotation>();
}

void StageCamera::Enter(const Ref<SceneObject>& ground, const Vec3& place, const StagePose& pose, float fieldOfView) {
    // PageStage calls this in every late update. A second pass would save the stage's own pose as
    // the one to return to; it also means that a changed pose is not taken up before the next
    // entry.
    if (_entered) return;
    _entered = true;
    _place = place;
    _pose = pose;
    _fieldOfView = fieldOfView;
    SceneNews::stageEntered(true);
    if (StageManager::Exists())
        _prevEnvironmentSettingObject = StageManager::instance().DisableCurrentEnvironmentSetting();
    // The copy from the first entry is used again, whatever template is passed later.
    if (_ground)
        _ground->SetActive(true);
    else
        _ground = BattleInstanceManager::instance().GetCachedObject(ground, place, kNoRotation);

    // All of this has to be read before Look, which overwrites it. The camera must exist here.
    const CustomFollowCamera& camera = CustomFollowCamera::instance();
    // Look disables the camera, so it is found disabled when another stage is already seen.
    _wasFollowing = camera.enabled();
    _lastPosition = camera.transform().position();
    _lastRotation = camera.transform().rotation();
    _lastStageFov = CameraFovController::instance().stageFov;
    _lastSharpness = GetSharpness();
    _lastPlace = std::exchange(s_place, place);
    _lastView = s_view;
    Look();
}

void StageCamera::Look() const {
    CustomFollowCamera& camera = CustomFollowCamera::instance();
    camera.SetEnabled(false);
    s_view = {_place + _pose.position, _pose.rotation};
    camera.transform().SetPose(s_view.position, s_view.rotation);
    SetStageFov(_fieldOfView);
    // Halfway from the saved factor to 1: 0.5 becomes 0.75. It starts from the saved value and not
    // the current one, so that calling Look again from Return does not raise it further.
    SetSharpness({(_lastSharpness.scene + 1) / 2, 0.8f});  // little moves on a stage, so there is time for it
}

void StageCamera::Leave() {
    if (!_entered || !CustomFollowCamera::Exists()) return;  // the scene ends, and everything with it
    _entered = false;
    // The stage below, or zero when there was none, which isAway takes for the map.
    s_place = _lastPlace;
    s_view = _lastView;
    if (_ground) _ground->SetActive(false);
    if (_prevEnvironmentSettingObject) _prevEnvironmentSettingObject->SetActive(true);

    CustomFollowCamera& camera = CustomFollowCamera::instance();
    camera.transform().SetPose(_lastPosition, _lastRotation);
    camera.SetEnabled(_wasFollowing);
    SetStageFov(_lastStageFov);
    SetSharpness(_lastSharpness);
    // Only the lowest stage reports the end; after an upper one closes, another stage is still
    // seen.
    if (_wasFollowing) SceneNews::stageEntered(false);
}

void StageCamera::Turn(SceneObject& model, const PointerEvent& event) {
    constexpr float kDegreesPerCm = 80, kCmPerInch = 2.54f, kUsualDpi = 160;
    // For devices that report no density. At 160 dots per inch, a drag of 160 pixels is 2.54 cm
    // and turns the model by 203 degrees, against the sign of the drag.
    const float dpi = Device::ScreenDpi() > 0 ? Device::ScreenDpi() : kUsualDpi;
    model.transform.TurnLocal(kUp, -event.delta.x * kCmPerInch / dpi * kDegreesPerCm);
}

// The stage stays entered and its place stays set, so Leave is still due afterwards.
void StageCamera::Release(const Ref<SceneObject>& target) {
    CustomFollowCamera::instance().targetTransform = target;
    SetSharpness(_lastSharpness);
}

// Look uses the place and pose kept by Enter, and what was saved there stays as it was for Leave.
void StageCamera::Return(const Ref<SceneObject>& target) {
    CustomFollowCamera::instance().targetTransform = target;
    Look();
}
