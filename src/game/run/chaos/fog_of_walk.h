#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/ref.h"

class Fields;

/// Switches on one of several lights of the fog: the same one for a whole walk, or for a place that
/// Open Water drifts past, and another for the next.
class FogOfWalk final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> lights;

    void OnEnabled() override;
};
