#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/scene_object.h"

/// What the scene's own files share.
struct SceneLists {
    inline static std::vector<SceneObject*> roots;
    inline static std::vector<SceneObject*> going;  // being switched off by Destroy, or by the end of the scene
    inline static std::vector<Ref<SceneObject>> changed;

    static bool IsGoing(const SceneObject& object) {
        return std::find(going.begin(), going.end(), &object) != going.end();
    }
};
