#pragma once
#include "engine/core/component.h"

class Fields;

/// Lets the image beside it fill up, softly, like an orb with water in it.
class OrbFill final : public Component {
public:
    static void Describe(Fields& fields);

    float AnimationSpeed = 5;
    float Fill = 1;  ///< where it goes

    /// Empty at once.
    void ResetFill();

    void OnUpdate() override;
};
