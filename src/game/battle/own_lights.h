#pragma once
#include "engine/core/component.h"

/// Foes and what they are about to do stay in sight: what shines on a hero's side steps back where it is much, and even
/// more in a crowd, as does the place itself. His ultimate may fill the picture for a moment.
class OwnLights final : public Component {
public:
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float _great = 0;
    float _crowd = 0;
};
