/*
 * Lets a shown value trail behind a falling one: Follow sets the target, Update waits and then
 * closes the gap.
 */
#include "game/looks/late_fill.h"

#include <cmath>

#include "engine/core/game_time.h"
#include "engine/core/math.h"

namespace {

constexpr float kLateFillDelay = 0.9f;
constexpr float kSpeed = 4;

}  // namespace

void LateFill::Reset(float value) {
    _value = _target = value;
    _delayRemainTime = 0;
}

void LateFill::Follow(float value) {
    if (value > _target) return Reset(value);
    // Only a trail at rest starts the delay: going from 1 to 0.6 and soon on to 0.5, it waits
    // once.
    if (_value == _target && value != _target) _delayRemainTime = kLateFillDelay;
    _target = value;
}

void LateFill::Update(float near) {
    if (_delayRemainTime > 0) {
        _delayRemainTime -= Time::delta();
    } else if (_value != _target) {
        _value = Lerp(_value, _target, Time::delta() * kSpeed);
        // The blend covers a share of the gap each frame and could creep on for long, so the last
        // bit is skipped.
        if (std::fabs(_value - _target) <= near) _value = _target;
    }
}
