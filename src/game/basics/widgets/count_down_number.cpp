/*
 * Counts a gain down to zero at an even speed and reports only the frames in which the whole
 * number shown changes.
 */
#include "game/basics/widgets/count_down_number.h"

#include "engine/core/game_time.h"

void CountDownNumber::Start(float gain, float seconds) {
    _exact = gain;
    _speed = gain / seconds;
    _left = -1;
    _running = true;
}

bool CountDownNumber::Update() {
    if (!_running) return false;
    _exact -= _speed * Time::delta();
    // Rounds up: 2.3 left gives int(3.29) = 3, so 0 appears only at the very end.
    int left = int(_exact + 0.99f);
    if (_exact <= 0 || left <= 0) {
        _running = false;
        _exact = 0;
        left = 0;
    }
    return std::exchange(_left, left) != left;
}
