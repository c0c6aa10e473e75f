#pragma once
#include "engine/core/component.h"

/// Foes and what they are about to do stay in sight: what shines on a hero's side steps back where it is much, and even
/// more in a crowd, as does the place itself; around him nearly all of it where something is about to strike. The more
/// skills he has chosen, the more of them is seen: late in a walk they fill the picture unless there is red ground, as
/// his ultimate does for a moment. Where a boss is, what burns on the ground is his.
class OwnLights final : public Component {
public:
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float _great = 0;
    float _crowd = 0;
    float _pressed = 0;  // by foes right around him
    float _danger = 0;
    float _boss = 0;    // is there
    float _warned = 0;  // of red ground anywhere around him
};
