#pragma once
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"

/// A pattern that fires every so often until its count is used up.
class TimedGenerator : public ContinuousHitObjectGeneratorBase {
public:
    static void Describe(Fields& fields);

    float interval = 0;

    void OnUpdate() final;

protected:
    /// What can end or halt it before its count does.
    enum class eMinds {
        Everything,  // its attacker's animation, death and stun; a travelling one only the animation and the edges
        Animation,
        Nothing,
    };
    virtual eMinds minds() const { return eMinds::Everything; }
    virtual float currentInterval() const { return interval; }
    void Start() override;
    /// Fires once, and answers how much of the count that has used.
    virtual int Fire() = 0;
    /// For what comes later than it was fired. True when nothing is left of that.
    virtual bool FinishFired() { return true; }

    /// Firings so far.
    int fired() const { return _fired; }
    int remainCreateCount() const { return _remainCreateCount; }

    float _remainIntervalTime = 0;

private:
    int _remainCreateCount = 0;
    int _fired = 0;
};
