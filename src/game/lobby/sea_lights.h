#pragma once
#include "engine/core/component.h"

/// Each hero who has lit the last lamp of Open Water has a light on the sea before the Landing: its children, in turn.
class SeaLights final : public Component {
public:
    static void Describe(Fields&) {}

    void OnEnabled() override;
};
