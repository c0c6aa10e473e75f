#pragma once
#include "engine/core/component.h"
#include "engine/core/tween.h"
#include "game/showcase/stage_camera.h"

class Fields;

/// A screen that shows tools on a stage of their own. Subclasses enter it when they are shown, and leave it when they
/// are closed rather than covered.
class EquipShowCanvasBase : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> equipInfoGroundPrefab;
    StagePose infoCameraTransform;
    float infoCameraFov = 43;

    /// Where the stage is.
    static constexpr Vec3 rootOffsetPosition{-75, 0, 0};

protected:
    void SetInfoCameraMode(bool enable);

private:
    StageCamera _camera;
    Tween _tweenReferenceForLocalMove;
};
