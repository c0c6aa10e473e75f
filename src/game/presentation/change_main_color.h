#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// Blends the colour of an object over, and back again.
class ChangeMainColor final : public Component {
public:
    static void ChangeColor(SceneObject& root, const Color& mainColor);
    static void ResetColor(SceneObject& root);
};
