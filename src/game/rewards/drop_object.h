#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Something on the ground that the player picks up by walking there.
class DropObject final : public Component {
public:
    static void Describe(Fields& fields);
};
