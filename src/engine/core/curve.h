#pragma once
#include <vector>

/// A value over time, drawn by keys; between two keys it leaves and arrives with their slopes.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float slopeIn = 0;
        float slopeOut = 0;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);
    /// A straight line through points.
    static Curve Line(std::vector<std::pair<float, float>> points);
    /// Level at both ends.
    static Curve Smooth(float fromTime, float from, float toTime, float to);

    /// Holds its first and last value outside of its keys; 0 without keys.
    float Evaluate(float time) const;
    bool empty() const { return _keys.empty(); }
    const std::vector<Key>& keys() const { return _keys; }
    /// Time of the last key.
    float duration() const { return _keys.empty() ? 0 : _keys.back().time; }
    float lastValue() const { return _keys.empty() ? 0 : _keys.back().value; }

private:
    std::vector<Key> _keys;
};
