#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// A word over something in a fight, or the plate that it stands on: where the button of the ultimate would cover it,
/// it stands beyond the button's edge instead.
class ClearOfButton final : public Component {
public:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vec3 _rest{0};
};
