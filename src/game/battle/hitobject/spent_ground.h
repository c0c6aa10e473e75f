#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class SoftShape;

/// What is left of ground that no longer hurts: grey, and gone within a second.
class SpentGround final : public Component {
public:
    static void Describe(Fields&) {}

    /// Where that lies, and in its shape.
    void Follow(const SoftShape& burnt);

    void OnUpdate() override;

private:
    float _left = 0;  // seconds
};
