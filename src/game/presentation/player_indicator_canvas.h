#pragma once
#include "engine/core/scene_object.h"

/// The offer to change characters, beside the player.
class PlayerIndicatorCanvas {
public:
    static void Show(bool show, const Ref<SceneObject>& target = {});
};
