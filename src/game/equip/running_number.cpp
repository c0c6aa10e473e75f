/*
 * Runs a value to its target at an even speed and lands exactly on it.
 */
#include "game/equip/running_number.h"

#include "engine/core/game_time.h"

void RunningNumber::Set(float value) {
    _value = value;
    _running = false;
}

void RunningNumber::RunTo(float target, float seconds) {
    _target = target;
    // The time must not be zero.
    _speed = (target - _value) / seconds;
    _running = true;
}

bool RunningNumber::Update() {
    if (!_running) return false;
    _value += _speed * Time::delta();
    // The test turns with the direction; at speed 0 it ends at once.
    if (_speed > 0 ? _value >= _target : _value <= _target) Set(_target);
    return true;
}
