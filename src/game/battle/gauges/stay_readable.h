#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// A word over something in a fight, or the plate that it stands on: where the side of the picture would cut it off, it
/// stands further in, and where the button of the ultimate would cover it, beyond the button's edge.
class StayReadable final : public Component {
public:
    /// How far a word has to move to the side to be whole, in pixels of the screen. It is gone once what it stands
    /// over has left the picture.
    static float WayInside(float middle, float halfWidth);

    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vec3 _rest{0};
};
