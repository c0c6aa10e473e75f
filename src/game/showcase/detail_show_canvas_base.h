#pragma once
#include "engine/core/component.h"
#include "game/showcase/stage_camera.h"

class Fields;

/// A screen for which the camera flies close to what stands on the stage, and back when it closes.
class DetailShowCanvasBase : public Component {
public:
    static void Describe(Fields& fields);

    /// The close view.
    StagePose infoCameraTransform;

protected:
    /// Flies there.
    void CenterOn();
    /// Flies back, then switches the screen off. 0 takes the usual time.
    void Hide(float overrideLerpTime);
    /// One frame's step, to be called in each.
    void UpdateLerp();

private:
    Vec3 _origPosition{0};
    Quat _origRotation = kNoRotation;
    bool _reservedHide = false;
    Vec3 _targetPosition{0};
    Quat _targetRotation = kNoRotation;
    float _lerpRemainTime = 0;
};
