#pragma once
#include "engine/core/component.h"

/// What shines on a hero's side steps back where it is much, so that foes and what they are about to do stay in sight.
/// His ultimate may fill the picture for a moment.
class OwnLights final : public Component {
public:
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float _great = 0;
};
