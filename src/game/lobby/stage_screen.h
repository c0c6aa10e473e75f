#pragma once
#include "game/basics/screens/lobby_screen.h"
#include "game/showcase/stage_camera.h"

/// A screen of the lobby before a stage of its own, which is seen as long as the screen is open.
class StageScreen : public LobbyScreen {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> groundPrefab;
    StagePose infoCameraTransform;
    float infoCameraFov = 43;

protected:
    void OnOpened() override;
    void OnClosed() override { _camera.Leave(); }

private:
    StageCamera _camera;
};
