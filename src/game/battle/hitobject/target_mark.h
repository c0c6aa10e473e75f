#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// What lies under the target of the player's character: a ring once he reaches it. Until then an arrow before his feet
/// that says which way to walk.
class TargetMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> ring;
    Ref<SceneObject> arrow;

    void Show(bool isWithinReach, const Vec3& hero);
};
