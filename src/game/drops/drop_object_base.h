#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

class Fields;

/// Something that jumps out, tumbles, bounces and lands, and then flies over the ground to whoever gets it.
class DropObjectBase : public Component {
public:
    static void Describe(Fields& fields);

    float getRange = 0.2f;  ///< so near it has arrived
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
    Ref<SceneObject> trailTransform;           ///< while it flies
    Ref<SceneObject> nameCanvasRectTransform;  ///< between landing and flying

protected:
    static void SetShown(const Ref<SceneObject>& part, bool shown);

    bool HasSecondJump() const { return secondJumpPower != 0 && secondJumpDuration != 0; }
    void Jump(float power, float duration);
    /// Degrees a second about each axis: one to two turns, either way.
    static Vec3 DrawTumble();
    void Spin();
    /// One frame's step on a way that it takes faster and faster.
    void Pull(const Vec3& way, float& speed);
};
