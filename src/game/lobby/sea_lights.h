#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// How far somebody has come on Open Water, to be seen before the Landing: a light for each lamp there, or for each
/// hero. They are its children, in turn, dark until then.
class SeaLights final : public Component {
public:
    static void Describe(Fields& fields) { fields.AddOptional<&SeaLights::forLamps>(); }

    bool forLamps = false;

    void OnEnabled() override;
};
