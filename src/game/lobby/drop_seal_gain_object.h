#pragma once
#include "engine/core/routine.h"
#include "game/drops/drop_object_base.h"

/// A seal of the last run on its way to the gauge over the chest: it springs up at the post, bounces and flies there.
class DropSealGainObject final : public DropObjectBase {
public:
    void OnEnabled() override { Run(Fly(this)); }

private:
    static Routine Fly(Ref<DropSealGainObject> self);
    void JumpAndTurn(float power, float duration, const Vec3& turn);
    /// One frame's step. True when it is there.
    bool FlyToGauge(float& speed);
};
