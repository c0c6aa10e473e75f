/*
 * Adds echoes and the ringing of a room to a whole buffer in place. AddEcho gathers its repeats in
 * a second buffer and mixes them in at the end, while AddRoom sends each sample through a network
 * of delay lines. Neither makes the sound longer: without `loop`, what would ring past the end is
 * lost, and with it the beginning already carries the ringing of the end.
 */
#include "engine/audio/sound_room.h"

#include <array>
#include <cmath>

namespace {

/// Eight echoes of different length that feed each other until they blur into a room.
class Room {
public:
    explicit Room(float seconds) {
        for (size_t k = 0; k < kLines; ++k) {
            _lines[k].resize(kLengths[k]);
            // A line that is passed more often loses less each time, so all fall by 60 dB in
            // `seconds`. If that is 13270 samples, the line of 1327 keeps 0.5 a pass, and ten
            // passes leave 0.001.
            _keep[k] = std::pow(0.001f, kLengths[k] / (seconds * kSoundRate));
        }
    }

    void Run(float inLeft, float inRight, float& outLeft, float& outRight) {
        std::array<float, kLines> out;
        float sum = 0;
        for (size_t k = 0; k < kLines; ++k) {
            // Walls swallow the high notes first.
            _dull[k] += (_lines[k][_at[k]] - _dull[k]) * 0.55f;
            out[k] = _dull[k] * _keep[k];
            sum += out[k];
        }
        // Taking a quarter of the sum from each of the eight mirrors them without changing their
        // energy: eight ones become eight times -1. Only `_keep` and `_dull` make the ringing die
        // away.
        sum *= 2.f / kLines;
        outLeft = outRight = 0;
        for (size_t k = 0; k < kLines; ++k) {
            _lines[k][_at[k]] = (k & 1 ? inRight : inLeft) + out[k] - sum;
            if (++_at[k] == _lines[k].size()) _at[k] = 0;
            (k & 1 ? outRight : outLeft) += (k & 2 ? -1 : 1) * out[k];
        }
    }

private:
    static constexpr size_t kLines = 8;
    // All are primes, so that the repeats of different lines seldom fall together.
    static constexpr int kLengths[kLines] = {1327, 1481, 1693, 1889, 2111, 2339, 2593, 2879};

    std::array<std::vector<float>, kLines> _lines;
    std::array<size_t, kLines> _at{};
    std::array<float, kLines> _keep, _dull{};
};

}  // namespace

void AddEcho(SoundBuffer& sound, float seconds, float feedback, float gain, bool loop) {
    const auto delay = static_cast<size_t>(seconds * kSoundRate);
    // A delay of 0 would read echoes not yet written, and one longer than the sound would wrap the
    // index below zero.
    if (delay == 0 || delay >= sound.size()) return;
    // The second time round, a loop finds the echoes of its end.
    SoundBuffer echoes(sound.size());
    for (int round = loop ? 0 : 1; round < 2; ++round) {
        for (size_t k = 0; k < sound.size(); ++k) {
            if (k < delay && !loop) continue;
            const size_t before = k >= delay ? k - delay : k + sound.size() - delay;
            // They cross over from side to side.
            echoes.left[k] = sound.right[before] + echoes.right[before] * feedback;
            echoes.right[k] = sound.left[before] + echoes.left[before] * feedback;
        }
    }
    // Mixed in only now, because the rounds above must read the sound without its echoes.
    for (size_t k = 0; k < sound.size(); ++k) {
        sound.left[k] += echoes.left[k] * gain;
        sound.right[k] += echoes.right[k] * gain;
    }
}

void AddRoom(SoundBuffer& sound, float seconds, float gain, bool loop) {
    Room room(seconds);
    float left, right;
    if (loop) {
        // Playing the end into the empty room first lets a loop begin with the walls already
        // ringing.
        const size_t ring = std::min(sound.size(), static_cast<size_t>(seconds * kSoundRate));
        for (size_t k = sound.size() - ring; k < sound.size(); ++k)
            room.Run(sound.left[k], sound.right[k], left, right);
    }
    for (size_t k = 0; k < sound.size(); ++k) {
        room.Run(sound.left[k], sound.right[k], left, right);
        sound.left[k] += left * gain;
        sound.right[k] += right * gain;
    }
}
