#pragma once
#include "engine/core/math.h"
#include "engine/core/tween.h"

/// A number on its way to another one, for what flies by the hundred: costs nothing while it rests.
class EasedChange {
public:
    void Start(float from, float to, float seconds, eEase ease, bool again = false) {
        *this = {};
        _from = from;
        _to = to;
        _seconds = seconds;
        _ease = ease;
        _again = again;
        _running = true;
    }
    void Stop() { _running = false; }
    bool running() const { return _running; }

    /// Moves on and answers the value. `again` begins anew at its end.
    float Step(float seconds) {
        _time += seconds;
        if (_time < _seconds) return _from + (_to - _from) * Ease(_ease, _time / _seconds);
        if (!_again || _seconds <= 0) {
            _running = false;
            return _to;
        }
        _time = 0;
        return _from;
    }

private:
    float _from = 0, _to = 0, _seconds = 0, _time = 0;
    eEase _ease = eEase::Linear;
    bool _again = false;
    bool _running = false;
};
