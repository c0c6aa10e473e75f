#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

/// Turns a shown model with the finger, wherever it is on the screen. A flick turns it once more.
class ObjectRotation final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> target;  // by itself its own object
    float limit = 10;         // degrees of a flick

    void OnUpdate() override;

private:
    void Turn(const Vec2& degrees);

    bool _down = false;
    Vec2 _prev{0};
    Vec2 _delta{0};
    float _inertia = 0;
};

/// Turns two objects with the finger: one about its upright axis, one about the other.
class UIObjRotation final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> RotationY;
    Ref<SceneObject> RotationX;
    float rotSpeed = 1;
    bool CanRotationSoldier = true;

    void OnUpdate() override;

private:
    Vec2 _regMousePos{0};
};

/// Turns for ever, about its own z axis or its y axis.
class Rotation final : public Component {
public:
    static void Describe(Fields& fields);

    float speed = 0;  // degrees a second
    bool y = false;

    void OnUpdate() override;
};

/// Lies another way each time it is switched on.
class RandomRotate final : public Component {
public:
    static void Describe(Fields& fields);

    bool applyX = false;
    bool applyY = false;
    bool applyZ = false;

    void OnEnabled() override;
};
