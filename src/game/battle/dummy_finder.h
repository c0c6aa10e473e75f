#pragma once
#include <string>
#include <unordered_map>

#include "engine/core/component.h"

/// Finds the parts of a model by name: where effects are hung on and shots leave.
class DummyFinder final : public Component {
public:
    /// The model itself when it has no such part.
    Transform& FindTransform(const std::string& name);

private:
    std::unordered_map<std::string, Ref<SceneObject>> m_dicDummyTransform;
};
