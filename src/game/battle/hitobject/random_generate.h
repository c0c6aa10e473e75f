#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Scatters decoration over a scene when it begins.
class RandomGenerate final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> objects;
    int appearance = 50;
    /// x to both sides, y from the ground up, z to the front.
    Vec3 area{0};
    bool randamRotation = false;

    void OnStart() override;
};
