#pragma once

/// A shown value that runs to a new one within a moment, up or down.
class RunningNumber {
public:
    void Set(float value);
    void RunTo(float target, float seconds);
    /// One frame's step. False when it stands still.
    bool Update();
    float value() const { return _value; }

private:
    float _value = 0;
    float _target = 0;
    float _speed = 0;
    bool _running = false;
};
