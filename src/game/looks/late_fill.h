#pragma once

/// The trail of a gauge: what was just lost stays to be seen for a moment, then closes up. A gain has no trail.
class LateFill {
public:
    void Reset(float value);
    /// The gauge shows another value now. Further losses do not hold a running trail up.
    void Follow(float value);
    /// One frame; the trail ends as soon as it is that near.
    void Update(float near);
    float value() const { return _value; }

private:
    float _target = 0;
    float _value = 0;
    float _delayRemainTime = 0;
};
