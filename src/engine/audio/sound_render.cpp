#include "engine/audio/sound_render.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "engine/audio/sound_room.h"
#include "engine/audio/sound_score.h"
#include "engine/audio/sound_synth.h"
#include "engine/audio/sound_waves.h"

namespace {

constexpr float kEffectLoudness = 0.15f;  // of the loudest tenth of a second
constexpr float kMusicLoudness = 0.033f;  // of the whole, so that blows are heard above it
constexpr float kTuneLoudness = 0.07f;    // of what is played once, in the place of the music
constexpr float kPeak = 0.9f;
constexpr float kLatest = 0.009f, kUneven = 0.15f;  // how hands differ from a clock: seconds, share of the force
constexpr float kMostBent = 1.1f;                   // short clicks stay clean and are less loud for it

void MixIn(const SoundBuffer& note, size_t at, float gain, float pan, bool loop, SoundBuffer& out) {
    const float left = gain * std::min(1.f, 1 - pan), right = gain * std::min(1.f, 1 + pan);
    for (size_t k = 0; k < note.size(); ++k) {
        size_t place = at + k;
        if (place >= out.size()) {
            if (!loop) break;
            place %= out.size();
        }
        out.left[place] += note.left[k] * left;
        out.right[place] += note.right[k] * right;
    }
}

// The same note comes again and again: each is made once, a stroke of a drum three times, and none comes quite like the
// last one.
void PlaySong(const SoundRecipe& recipe, SoundBuffer& out) {
    std::vector<std::string> errors;  // were named when the recipe was read
    std::map<std::tuple<const SoundVoice*, float, float, int>, SoundBuffer> made;
    NoiseWave hand(1);
    int strokes = 0;
    for (const ScoreNote& note : ReadScore(recipe, errors)) {
        const int take = note.hertz == kStroke ? ++strokes % 3 : 0;
        SoundBuffer& sound = made[{note.voice, note.hertz, note.held, take}];
        if (sound.size() == 0) sound = PlayLayers(note.voice->instrument->layers, note.hertz, note.held, take);
        const float late = kLatest * (0.5f + 0.5f * hand.Next()), gain = note.gain * (1 + kUneven * hand.Next());
        MixIn(sound, static_cast<size_t>((note.at + late) * kSoundRate), gain, note.voice->pan, recipe.loop, out);
    }
}

// What is too low to be heard only takes room.
void RemoveRumble(std::vector<float>& channel) {
    const float keep = std::exp(-6.2832f * 25 / kSoundRate);
    float last = 0, out = 0;
    for (float& value : channel) {
        out = keep * (out + value - last);
        last = value;
        value = out;
    }
}

// The small loudspeaker of a phone gives back little below this.
constexpr float kSpeakerFrom = 400;

void AsSpeaker(std::vector<float>& channel) {
    SoundFilter filter;
    filter.Set(kSpeakerFrom, 0.7f);
    for (float& value : channel) {
        filter.Run(value);
        value = filter.high();
    }
}

// The root of the mean square of the loudest stretch.
float LoudestStretch(const SoundBuffer& sound, size_t stretch) {
    double loudest = 0;
    for (size_t begin = 0; begin < sound.size(); begin += stretch) {
        const size_t end = std::min(begin + stretch, sound.size());
        double sum = 0;
        for (size_t k = begin; k < end; ++k)
            sum += (sound.left[k] * sound.left[k] + sound.right[k] * sound.right[k]) / 2;
        loudest = std::max(loudest, sum / stretch);
    }
    return static_cast<float>(std::sqrt(loudest));
}

// Halfway between headphones and a phone, so that nothing is lost on one and booms on the other.
float Loudness(const SoundBuffer& sound, size_t stretch) {
    SoundBuffer small = sound;
    AsSpeaker(small.left);
    AsSpeaker(small.right);
    return std::sqrt(LoudestStretch(sound, stretch) * LoudestStretch(small, stretch));
}

// A room may still ring where a sound ends.
void FadeEnd(SoundBuffer& sound) {
    const size_t length = std::min<size_t>(sound.size(), kSoundRate / 50);
    for (size_t k = 0; k < length; ++k) {
        const float level = float(k) / length;
        sound.left[sound.size() - 1 - k] *= level;
        sound.right[sound.size() - 1 - k] *= level;
    }
}

// Next to nothing of music lies above 10 kHz, and it is long: every other sample is enough, and half the memory.
void Halve(std::vector<float>& channel) {
    constexpr float kNeighbours[] = {0.3063f, -0.0747f, 0.022f, -0.0034f};  // the first, the third, … on each side
    const size_t size = channel.size();
    std::vector<float> half(size / 2);
    for (size_t k = 0; k < half.size(); ++k) {
        half[k] = channel[2 * k] / 2;
        for (size_t n = 0; n < std::size(kNeighbours); ++n) {
            const size_t way = 2 * n + 1;
            half[k] += kNeighbours[n] * (channel[(2 * k + way) % size] + channel[(2 * k + size - way) % size]);
        }
    }
    channel = std::move(half);
}

float Peak(const SoundBuffer& sound) {
    float peak = 0;
    for (const float value : sound.left) peak = std::max(peak, std::fabs(value));
    for (const float value : sound.right) peak = std::max(peak, std::fabs(value));
    return peak;
}

// Leaves soft sounds as they are and bends the peaks, so that nothing is ever cut off.
float Bend(float value) {
    constexpr float kKnee = 0.6f;
    const float size = std::fabs(value);
    if (size <= kKnee) return value;
    const float over = (size - kKnee) / (kPeak - kKnee);
    return std::copysign(kKnee + (kPeak - kKnee) * std::tanh(over), value);
}

}  // namespace

SoundSamples RenderSound(const SoundRecipe& recipe) {
    SoundBuffer sound(static_cast<size_t>(std::max(recipe.Length(), 0.01f) * kSoundRate));
    MixIn(PlayLayers(recipe.layers, 1, kPlaysOut), 0, 1, 0, recipe.loop, sound);
    PlaySong(recipe, sound);
    if (recipe.echo.z > 0) AddEcho(sound, recipe.echo.x, recipe.echo.y, recipe.echo.z, recipe.loop);
    if (recipe.room.y > 0) AddRoom(sound, recipe.room.x, recipe.room.y, recipe.loop);
    if (!recipe.loop) {
        RemoveRumble(sound.left);
        RemoveRumble(sound.right);
        FadeEnd(sound);
    }

    const bool isMusic = !recipe.song.empty();
    const float loudness = Loudness(sound, isMusic ? sound.size() : kSoundRate / 10);
    const float wanted = recipe.volume * (!isMusic ? kEffectLoudness : recipe.loop ? kMusicLoudness : kTuneLoudness);
    const float gain = loudness > 0 ? std::min(wanted / loudness, kMostBent / Peak(sound)) : 0;
    SoundSamples samples;
    samples.channels = recipe.stereo ? 2 : 1;
    samples.rate = isMusic ? kSoundRate / 2 : kSoundRate;
    if (isMusic) Halve(sound.left), Halve(sound.right);
    samples.values.reserve(sound.size() * samples.channels);
    const auto write = [&](float value) {
        samples.values.push_back(static_cast<std::int16_t>(std::lround(Bend(value * gain) * 32767)));
    };
    for (size_t k = 0; k < sound.size(); ++k) {
        if (recipe.stereo) {
            write(sound.left[k]);
            write(sound.right[k]);
        } else {
            write((sound.left[k] + sound.right[k]) / 2);
        }
    }
    return samples;
}
