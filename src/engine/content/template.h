#pragma once
#include <string>
#include <unordered_map>

#include "engine/core/scene_object.h"

/// A template file, read once into an inert tree that is copied for every instance.
struct Template {
    SceneObject::Prototype root;
    std::unordered_map<const Component*, std::string> ids;  ///< components that "Panel#fade" can name
};
