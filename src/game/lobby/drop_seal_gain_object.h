#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"

/// A seal of the last run on its way to the gauge over the chest: it springs up at the post, bounces and flies there.
class DropSealGainObject final : public Component {
public:
    static void Describe(Fields& fields);

    float getRange = 0.1f;
    Ref<SceneObject> jumpTransform;
    Ref<SceneObject> rotateTransform;
    float jumpPower = 1;
    float jumpStartY = 0.5f;
    float jumpEndY = 0;
    float jumpDuration = 1;
    float secondJumpPower = 0.5f;  ///< 0 for a single jump
    float secondJumpDuration = 0.5f;
    float rotationY = 30;  ///< degrees a second
    float pullStartDelay = 0.5f;
    float pullStartSpeed = 3;
    float pullAcceleration = 2;
    Ref<SceneObject> trailTransform;
    Ref<SceneObject> nameCanvasRectTransform;  ///< shown between landing and flying

    void OnEnabled() override { Run(Fly(this)); }

private:
    static Routine Fly(Ref<DropSealGainObject> self);
    void Jump(float power, float duration, bool spin);
    void SetShown(const Ref<SceneObject>& part, bool shown);
    /// One frame's step. True when it is there.
    bool FlyToGauge(float& speed);
};
