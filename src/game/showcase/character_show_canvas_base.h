#pragma once
#include <string>

#include "engine/core/component.h"
#include "game/basics/row_ref.h"
#include "game/showcase/stage_camera.h"

class Fields;
class PlayerActor;
struct ActorInfoTableData;
struct PointerEvent;

/// A screen that shows a character on the stage for characters. Subclasses enter the stage when they are shown, and
/// leave it when they are closed rather than covered.
class CharacterShowCanvasBase : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> characterInfoGroundPrefab;
    StagePose infoCameraTransform;
    float infoCameraFov = 43;
    float charactorY = 180;  ///< where the character looks, in degrees

    /// Where the stage is.
    static constexpr Vec3 rootOffsetPosition{0, 0, 75};
    /// The character on it.
    const Ref<PlayerActor>& selectedPlayerActor() const { return _playerActor; }

    /// The character is glad of something, with arms up.
    void Cheer() const;

    /// Turns the character.
    void OnDragRect(const PointerEvent& event);

    // ---- The arena in which the character is tried out takes over the stage, and gives it back.
    void ChangeExperience();
    void ResetExperience();
    // How the player was seen before.
    float GetLastFov() const;
    Vec3 GetLastCameraOffset() const;
    const Quat& GetLastCameraRotation() const { return _camera.lastRotation(); }

protected:
    /// `actorId` is who is to be shown, for the light.
    void SetInfoCameraMode(bool enable, const std::string& actorId);
    /// To be called when `_playerActor` has become somebody else; then with `refreshActorInfoTable`.
    void OnLoadedPlayerActor(bool refreshActorInfoTable);

    Ref<PlayerActor> _playerActor;

private:
    StageCamera _camera;
    Vec3 _lastCharacterPosition{0};
    Quat _lastCharacterRotation = kNoRotation;
    RowRef<ActorInfoTableData> _cachedActorInfoTableData;
};
