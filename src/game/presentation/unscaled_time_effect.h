#pragma once
#include "engine/core/component.h"

/// Lets an effect run in real time while the world is slowed down.
class UnscaledTimeEffect final : public Component {
public:
    static void Unscaled(SceneObject& root);
};
