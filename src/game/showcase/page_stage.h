#pragma once
#include "engine/core/component.h"
#include "game/showcase/stage_camera.h"

class Fields;

/// Behind a page: a place of its own in the scene instead of a plain ground, as long as the page is seen. It stands on
/// a part of the page, so that whatever the page uncovers when it closes is there before the camera comes back.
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
