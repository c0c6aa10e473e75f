#pragma once
#include "engine/core/tween.h"
#include "game/basics/screens/lobby_screen.h"
#include "game/showcase/stage_camera.h"

/// A screen that shows tools on a stage of their own, also while it is covered.
class EquipShowCanvasBase : public LobbyScreen {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> equipInfoGroundPrefab;
    StagePose infoCameraTransform;
    float infoCameraFov = 43;

    /// Where the stage is.
    static constexpr Vec3 rootOffsetPosition{-75, 0, 0};

protected:
    void OnOpened() override { SetInfoCameraMode(true); }
    void OnClosed() override { SetInfoCameraMode(false); }
    void SetInfoCameraMode(bool enable);

private:
    StageCamera _camera;
    Tween _tweenReferenceForLocalMove;
};
