#pragma once

/// A gain that runs down to nothing within a moment, while the value beside it grows by as much.
class CountDownNumber {
public:
    static constexpr float kSeconds = 0.4f;

    void Start(float gain, float seconds = kSeconds);
    /// One frame's step. False when there is nothing new to show.
    bool Update();

    bool IsRunning() const { return _running; }
    /// What is still to come; 0 at the end. Percentages are counted in hundredths.
    int left() const { return _left; }

private:
    float _exact = 0;
    float _speed = 0;
    int _left = -1;
    bool _running = false;
};
