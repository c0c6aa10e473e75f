#pragma once
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/audio/sound_buffer.h"

// The small machines that sounds are made of. Phases run from 0 to 1.

/// Sine of a phase, exact to about -70 dB and much faster than the library's.
inline float SineWave(float phase) {
    const float x = phase - std::floor(phase + 0.5f);  // -0.5 to 0.5
    const float y = x * (8 - 16 * std::fabs(x));
    return y * (0.776f + 0.224f * std::fabs(y));
}

/// Takes the edge off a jump, which would else ring through all pitches.
inline float SoftenJump(float phase, float step) {
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

inline float SawWave(float phase, float step) {
    return 2 * phase - 1 - SoftenJump(phase, step);
}

inline float SquareWave(float phase, float step) {
    const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
    return (phase < 0.5f ? 1.f : -1.f) + SoftenJump(phase, step) - SoftenJump(half, step);
}

inline float TriangleWave(float phase) {
    return 4 * std::fabs(phase - 0.5f) - 1;
}

class NoiseWave {
public:
    explicit NoiseWave(std::uint32_t seed) : _state(seed * 2654435761u + 1) {}
    float Next() {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return static_cast<std::int32_t>(_state) / 2147483648.f;
    }

private:
    std::uint32_t _state;
};

/// A plucked string: a short noise that runs round and loses its edge on the way.
class PluckedString {
public:
    PluckedString(float hertz, float decay, std::uint32_t seed) {
        const float period = kSoundRate / hertz + 0.5f;  // the averaging below shortens it by half a sample
        _line.resize(static_cast<size_t>(period + 1));
        _rest = _line.size() - period;
        // Loses 60 dB in `decay`; the averaging below dampens high notes by itself.
        _loss = std::pow(0.001f, 1 / (hertz * decay));
        NoiseWave noise(seed);
        float smooth = 0, middle = 0;
        for (float& value : _line) middle += value = smooth += (noise.Next() - smooth) * 0.6f;
        for (float& value : _line) value -= middle / float(_line.size());  // it would ring on the longest
    }
    float Next() {
        const size_t next = _at + 1 == _line.size() ? 0 : _at + 1;
        const size_t after = next + 1 == _line.size() ? 0 : next + 1;
        const float value = _line[_at];
        // Between two samples, so that the string is in tune.
        const float here = value + (_line[next] - value) * _rest,
                    there = _line[next] + (_line[after] - _line[next]) * _rest;
        _line[_at] = _loss * (0.5f * here + 0.5f * there);
        _at = next;
        return value * 1.6f;
    }

private:
    std::vector<float> _line;
    size_t _at = 0;
    float _loss, _rest;
};

/// Low, high and band pass in one, steady under fast changes.
class SoundFilter {
public:
    void Set(float hertz, float resonance) {
        _g = std::tan(3.14159265f * std::fmin(hertz, kSoundRate * 0.45f) / kSoundRate);
        _k = 1 / resonance;
        _scale = 1 / (1 + _g * (_g + _k));
    }
    void Run(float in) {
        const float high = in - _bandState * (_g + _k) - _lowState;
        _high = high * _scale;
        _band = _g * _high + _bandState;
        _bandState = _g * _high + _band;
        _low = _g * _band + _lowState;
        _lowState = _g * _band + _low;
    }
    float low() const { return _low; }
    float high() const { return _high; }
    float band() const { return _band * _k; }

private:
    float _g = 0, _k = 1, _scale = 1;
    float _bandState = 0, _lowState = 0;
    float _low = 0, _high = 0, _band = 0;
};
