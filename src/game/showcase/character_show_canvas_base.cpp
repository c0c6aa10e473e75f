/*
 * Puts a character on the stage and takes it off again, moving camera, light, pose and animation
 * together. SetInfoCameraMode saves the player's pose on entering and restores it on leaving,
 * while OnLoadedPlayerActor dresses the stage for whoever `_playerActor` is. Both share the cached
 * table row, which decides light, turn and idle animation. ChangeExperience and ResetExperience
 * lend the stage to the arena and set it up again afterwards.
 */
#include "game/showcase/character_show_canvas_base.h"

#include "engine/animation/animator.h"
#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/events/pointer_event.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/showcase/character_info_ground.h"

void CharacterShowCanvasBase::Describe(Fields& fields) {
    using C = CharacterShowCanvasBase;
    fields.Add<&C::characterInfoGroundPrefab, &C::infoCameraTransform, &C::infoCameraFov, &C::charactorY,
               &C::OnDragRect>();
}

void CharacterShowCanvasBase::SetInfoCameraMode(bool enable, const std::string& actorId) {
    // Asking for the state that already holds does nothing. Otherwise a second enable would save
    // the stage's pose over the one the player had before.
    if (enable == _camera.isEntered() || !CustomFollowCamera::Exists()) return;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!enable) {
        _camera.Leave();
        // Only the player's own actor goes back to the saved pose; another figure was never moved
        // away from one.
        if (_playerActor && _playerActor == player)
            _playerActor->transform().SetPose(_lastCharacterPosition, _lastCharacterRotation);
        // Undoes the "InfoIdle" that OnLoadedPlayerActor started. It needs the row, so the row is
        // cleared only afterwards.
        if (_playerActor && _cachedActorInfoTableData && _cachedActorInfoTableData->useInfoIdle)
            _playerActor->actionController->PlayActionByActionName("Idle");
        _cachedActorInfoTableData = nullptr;
        return;
    }
    if (player) {
        _lastCharacterPosition = player->transform().position();
        _lastCharacterRotation = player->transform().rotation();
    }
    // Looked up by `actorId`, since `_playerActor` may still be empty here. The call below passes
    // false and so keeps this row.
    _cachedActorInfoTableData = TableDataManager::instance().FindActorInfoTableData(actorId);
    _camera.Enter(characterInfoGroundPrefab, rootOffsetPosition, infoCameraTransform, infoCameraFov);
    if (_playerActor) OnLoadedPlayerActor(false);
}

void CharacterShowCanvasBase::OnLoadedPlayerActor(bool refreshActorInfoTable) {
    const TableDataManager& tables = TableDataManager::instance();
    if (refreshActorInfoTable) _cachedActorInfoTableData = tables.FindActorInfoTableData(_playerActor->actorId);
    const ActorInfoTableData* row = _cachedActorInfoTableData;
    const ActorTableData* actorRow = tables.FindActorTableData(_playerActor->actorId);
    if (CharacterInfoGround::Exists() && actorRow)
        CharacterInfoGround::instance().ShowPowerSource(actorRow->powerSource, row ? row->infoLightIntensity : 0);

    const Ref<SceneObject>& heroList = CurrentScene::instance().heroList;
    // An `infoRotate` of 0 means no turn of its own. With 150 the character looks to 150 degrees
    // while the hero list is open, and to `charactorY`, 180 by default, once it is hidden.
    const bool turned = row && row->infoRotate != 0 && heroList && heroList->activeInHierarchy();
    _playerActor->transform().SetPose(rootOffsetPosition, Euler(0, turned ? row->infoRotate : charactorY, 0));
    Animator& animator = *_playerActor->actionController->animator;
    animator.Play(Animator::Hash(row && row->useInfoIdle ? "InfoIdle" : "Idle"));
    // In the lobby the animator keeps its clock and the AI stays as it is.
    if (CurrentScene::IsInLobby()) return;
    // The run stands still behind the screen, and nobody on the stage takes part in it.
    animator.unscaledTime = true;
    if (_playerActor->playerAI) _playerActor->playerAI->SetEnabled(false);
}

void CharacterShowCanvasBase::Cheer() const {
    if (_playerActor) _playerActor->actionController->animator->CrossFade(Animator::Hash("Cheer"), 0.1f);
}

void CharacterShowCanvasBase::OnDragRect(const PointerEvent& event) {
    if (_playerActor) StageCamera::Turn(_playerActor->object(), event);
}

// Needs a `_playerActor`, which is dereferenced at once. ResetExperience is the way back.
void CharacterShowCanvasBase::ChangeExperience() {
    _camera.Release(_playerActor->object());
    _playerActor->actionController->PlayActionByActionName("Idle");
}

void CharacterShowCanvasBase::ResetExperience() {
    if (!CustomFollowCamera::Exists()) return;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    // Without a player the camera gets an empty reference. The shown character is then posed, lit
    // and animated anew, as the arena may have changed all three.
    _camera.Return(player ? Ref<SceneObject>(player->object()) : Ref<SceneObject>());
    if (_playerActor) OnLoadedPlayerActor(false);
}

float CharacterShowCanvasBase::GetLastFov() const {
    return CameraFovController::instance().MapFov();
}

Vec3 CharacterShowCanvasBase::GetLastCameraOffset() const {
    // Sideways distance is dropped: a camera at (2, 5, -8) and a character at (0, 1, 0) give (0,
    // 4, -8).
    const Vec3 offset = _camera.lastPosition() - _lastCharacterPosition;
    return {0, offset.y, offset.z};
}
