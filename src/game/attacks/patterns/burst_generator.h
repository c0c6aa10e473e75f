#pragma once
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"

/// A pattern that fires everything at once, in the frame after it was fired itself, unless its attacker does something
/// else by then.
class BurstGenerator : public ContinuousHitObjectGeneratorBase {
public:
    void OnUpdate() final {
        if (_parentActor && !CheckChangeState()) Fire();
        Finish();
    }

protected:
    virtual void Fire() = 0;
};
