#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

/// The wind that shaders of plants see: it swings to and fro along a direction, w radians a second.
class WindUpdater final : public Component {
public:
    static void Describe(Fields& fields);

    Vec4 windParameter{0.15f, 0, 0.15f, 1.75f};

    void OnUpdate() override;
};
