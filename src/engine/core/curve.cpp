/*
 * Builds curves from keys and reads them as cubic Hermite pieces. Keys must be in order of time,
 * since Evaluate searches by halves and nothing here sorts them.
 */
#include "engine/core/curve.h"

#include <algorithm>

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}

Curve Curve::Smooth(float fromTime, float from, float toTime, float to) {
    return Curve({{fromTime, from, 0, 0}, {toTime, to, 0, 0}});
}

Curve Curve::Line(std::vector<std::pair<float, float>> points) {
    Curve curve;
    for (auto [time, value] : points) curve._keys.push_back({time, value, 0, 0});
    for (std::size_t i = 1; i < curve._keys.size(); ++i) {
        Key& from = curve._keys[i - 1];
        Key& to = curve._keys[i];
        // With both slopes equal to that of the chord, the cubic becomes a straight line; points
        // at the same time get 0 instead of a division by zero.
        from.slopeOut = to.slopeIn = to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0;
    }
    return curve;
}

float Curve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    if (time <= _keys.front().time) return _keys.front().value;
    // The first key strictly later than time, so length below is above 0.
    const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                       [](float wanted, const Key& key) { return wanted < key.time; });
    if (next == _keys.end()) return _keys.back().value;
    const Key& from = next[-1];
    const Key& to = *next;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time, hence the factor length. Smooth(0, 0, 2, 10) at 0.5 has t =
    // 0.25 and gives 0.15625 * 10 = 1.5625.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.slopeOut +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * length * to.slopeIn;
}
