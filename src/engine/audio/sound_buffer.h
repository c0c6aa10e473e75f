#pragma once
#include <vector>

constexpr int kSoundRate = 44100;

/// Two channels of a sound in the making.
struct SoundBuffer {
    std::vector<float> left, right;

    SoundBuffer() = default;
    explicit SoundBuffer(size_t length) : left(length), right(length) {}
    size_t size() const { return left.size(); }
};
