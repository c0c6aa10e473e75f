#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// Keeps an effect at an actor without hanging it below: it neither turns nor ends with it.
class FollowTransform final : public Component {
public:
    static void Follow(SceneObject& root, SceneObject& target, const Vec3& worldOffset = Vec3(0),
                       bool disableOnDisableTarget = false);

    void OnLateUpdate() override;
    void OnDisabled() override { _target = nullptr; }

private:
    Ref<SceneObject> _target;
    Vec3 _worldOffset{0};
    bool _disableOnDisableTarget = false;
};
