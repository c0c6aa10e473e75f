#pragma once
#include "engine/core/component.h"
#include "game/showcase/stage_camera.h"

class Fields;

/// Behind a page: a place of its own in the scene instead of a plain ground, as long as the page is seen.
class PageStage final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> ground;
    StagePose view;
    float fieldOfView = 20;

    void OnLateUpdate() override;
    void OnDisabled() override { _camera.Leave(); }

private:
    StageCamera _camera;
};
