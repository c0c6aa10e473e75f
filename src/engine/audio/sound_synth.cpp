/*
 * Makes the samples of a sound from its layers. PlayLayers gives each copy of a layer a player of
 * its own, and all of them add to one stereo buffer that grows as needed. A player works in
 * blocks: Follow sets pitch, tremolo, partials and filters at the start of each, then Next makes
 * the single samples from them. Phases, noise and filters carry on from sample to sample, so
 * Follow must come before Next and the samples must be made in order.
 */
#include "engine/audio/sound_synth.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/audio/sound_waves.h"

namespace {

constexpr int kBlock = 32;          // what changes slowly is worked out this often
constexpr float kSilence = 0.001f;  // -60 dB
// The natural logarithm of 1 / kSilence: exp(-kLogSilence) is 0.001.
constexpr float kLogSilence = 6.9078f;

/// How loud a layer is over time.
class Envelope {
public:
    Envelope(const SoundLayer& layer, float held) : _layer(layer), _held(held) {
        const float full = layer.attack + layer.hold + layer.decay;
        // An endless `held` means that the layer plays out by itself. Otherwise the release
        // follows, with the same least length as in At, so that the end falls where the level
        // reaches 0.
        _end = std::isinf(held) ? full : held + std::max(layer.release, 0.005f);
        // Without a sustain nothing is left after the decay: with attack 0.01 and decay 0.3 a note
        // held for a second still ends at 0.31.
        if (layer.sustain <= 0) _end = std::min(_end, full);
    }
    float end() const { return _end; }

    float At(float time) const {
        // Even an attack of 0 rises over 0.8 ms, as a jump from silence would click.
        const float attack = std::max(_layer.attack, 0.0008f);
        float level = 1;
        if (time < attack) {
            const float way = time / attack;
            // Flat at both ends, so the level has no corner: a quarter of the way gives 0.16, half
            // gives 0.5.
            level = way * way * (3 - 2 * way);
        }
        const float fall = time - attack - _layer.hold;
        // Falls towards the sustain and not to 0: with a sustain of 0.4, half the decay leaves
        // about 0.42.
        if (fall > 0) level *= _layer.sustain + (1 - _layer.sustain) * Fall(fall / _layer.decay);
        // Multiplies what is there, so a note let go during its attack or decay fades from the
        // level it has.
        if (time > _held) level *= Fall((time - _held) / std::max(_layer.release, 0.005f));
        return level;
    }

private:
    // Reaches exactly 0 at 1, so that nothing clicks.
    static float Fall(float way) { return way >= 1 ? 0 : (std::exp(-way * kLogSilence) - kSilence) / (1 - kSilence); }

    const SoundLayer& _layer;
    float _held, _end;
};

/// One filter that a layer may have.
class Shaper {
public:
    // `output` picks which result of the filter is handed on, so one class serves as low, high and
    // band pass. The track is kept by reference and must outlive the shaper; an empty one lets the
    // sound through unchanged.
    Shaper(const SoundTrack& track, float resonance, float (SoundFilter::*output)() const)
        : _track(track), _resonance(resonance), _output(output) {}
    void Follow(float time) {
        if (!_track.Empty()) _filter.Set(_track.At(time, 1000), _resonance);
    }
    float Run(float in) {
        if (_track.Empty()) return in;
        _filter.Run(in);
        return (_filter.*_output)();
    }

private:
    const SoundTrack& _track;
    float _resonance;
    float (SoundFilter::*_output)() const;
    SoundFilter _filter;
};

class LayerPlayer {
public:
    // Each copy and take has its own seed for the noise, and each copy its own phase, so that they
    // do not simply add up to one louder wave.
    LayerPlayer(const SoundLayer& layer, float note, float held, int copy, int take)
        : _layer(layer), _envelope(layer, held), _noise(copy * 77 + take * 1009 + 5), _phase(copy * 0.37f) {
        // Runs from -1 to 1 across the copies: three of them with a detune of 10 lie at -10, 0 and
        // 10 cents, and are spread from left to right as well.
        const float place = layer.copies > 1 ? 2.f * copy / (layer.copies - 1) - 1 : 0;
        _base = note * std::exp2(place * layer.detune / 1200);
        _pan = std::clamp(layer.pan + place * (layer.copies > 1 ? 0.5f : 0), -1.f, 1.f);
        _phases.resize(layer.partials.size());
        // A string is tuned once, to the pitch at its beginning; later changes of pitch and
        // vibrato do not reach it.
        if (layer.wave == eSoundWave::Pluck)
            _string.emplace(std::max(20.f, _base * layer.pitch.At(0, 1)), std::max(layer.decay, 0.05f), copy + 1);
    }

    void AddTo(SoundBuffer& out) {
        const auto begin = static_cast<size_t>(_layer.at * kSoundRate);
        const auto length = static_cast<size_t>(_envelope.end() * kSoundRate);
        if (out.size() < begin + length) {
            out.left.resize(begin + length);
            out.right.resize(begin + length);
        }
        // Copies that differ add up by their power, so four of them play at half the gain each.
        const float share = _layer.gain / std::sqrt(float(_layer.copies));
        // Keeps the power the same at each place: the middle gives 1 on both sides, the far left
        // 1.41 and 0.
        const float left = share * std::sqrt((1 - _pan) / 2) * 1.4142f,
                    right = share * std::sqrt((1 + _pan) / 2) * 1.4142f;
        float level = _envelope.At(0);
        for (size_t first = 0; first < length; first += kBlock) {
            const float time = float(first) / kSoundRate;
            Follow(time);
            // The level moves in a straight line to that of the next block, as steps every 32
            // samples would be heard as a buzz.
            const float next = _envelope.At(time + float(kBlock) / kSoundRate), slope = (next - level) / kBlock;
            for (size_t k = first; k < std::min(first + kBlock, length); ++k) {
                const float value = Next() * level;
                out.left[begin + k] += value * left;
                out.right[begin + k] += value * right;
                level += slope;
            }
            // Set anew so that the rounding of the added slopes does not pile up.
            level = next;
        }
    }

private:
    void Follow(float time) {
        float hertz = _base * _layer.pitch.At(time, 1);
        if (_layer.vibrato.y != 0) {
            const float swell = std::min(time * 4, 1.f);  // a hand needs a moment, too
            // The vibrato reaches its full depth, given in semitones, after a quarter of a second.
            hertz *= std::exp2(SineWave(time * _layer.vibrato.x) * _layer.vibrato.y * swell / 12);
        }
        // Stays below half the sample rate, above which a tone would fold back as a wrong, lower
        // one.
        _step = std::clamp(hertz / kSoundRate, 0.f, 0.45f);
        _tremolo = 1 - _layer.tremolo.y * (0.5f + 0.5f * SineWave(time * _layer.tremolo.x));
        _fmDepth = _layer.fm.y * (_layer.fm.z > 0 ? std::exp(-time / _layer.fm.z * kLogSilence) : 1);
        for (size_t k = 0; k < _phases.size(); ++k) {
            const Vec3& partial = _layer.partials[k];
            _phases[k].step = std::min(_step * partial.x, 0.5f);
            // The third number of a partial is its share of the layer's decay: 0.5 gives 1 here,
            // which doubles the fall. From 1 upwards nothing is added, so no partial outlasts its
            // layer.
            const float slower = 1 / std::max(partial.z, 0.01f) - 1;  // on top of the layer's own fall
            // A partial too high for the sample rate is silenced, not played at a wrong pitch.
            _phases[k].gain = partial.y * (_phases[k].step < 0.45f ? 1 : 0) *
                              std::exp(-time / std::max(_layer.decay, 0.01f) * kLogSilence * std::max(slower, 0.f));
        }
        for (Shaper* shaper : {&_low, &_high, &_band}) shaper->Follow(time);
    }

    float Wave() {
        // Partials take the place of the layer's wave, and its fm is not used with them.
        if (!_phases.empty()) {
            float sum = 0;
            for (Partial& partial : _phases) {
                partial.phase += partial.step;
                partial.phase -= std::floor(partial.phase);
                sum += SineWave(partial.phase) * partial.gain;
            }
            return sum;
        }
        _phase += _step;
        // Kept between 0 and 1, since a growing float would lose the fine steps in a long note.
        _phase -= std::floor(_phase);
        float bend = 0;
        if (_layer.fm.y != 0) {
            _fmPhase += _step * _layer.fm.x;
            _fmPhase -= std::floor(_fmPhase);
            // The depth is given in radians and phases are counted in whole turns, hence the
            // division by two pi. Only the sine uses the bend.
            bend = SineWave(_fmPhase) * _fmDepth / 6.2832f;
        }
        switch (_layer.wave) {
            case eSoundWave::Sine:
                return SineWave(_phase + bend);
            case eSoundWave::Triangle:
                return TriangleWave(_phase);
            case eSoundWave::Saw:
                return SawWave(_phase, _step);
            case eSoundWave::Square:
                return SquareWave(_phase, _step);
            case eSoundWave::Noise:
                return _noise.Next();
            case eSoundWave::Pluck:
                return _string->Next();
        }
        return 0;
    }

    float Next() {
        float value = Wave() * _tremolo;
        // Divided so that 1 stays 1 while softer values are lifted: with a drive of 1, 0.5 becomes
        // 0.79.
        if (_layer.drive > 0) value = std::tanh(value * (1 + _layer.drive)) / std::tanh(1 + _layer.drive);
        return _band.Run(_high.Run(_low.Run(value)));
    }

    struct Partial {
        float phase = 0, step = 0, gain = 0;
    };

    const SoundLayer& _layer;
    Envelope _envelope;
    NoiseWave _noise;
    std::optional<PluckedString> _string;
    std::vector<Partial> _phases;
    float _base = 1, _pan = 0;
    float _phase, _step = 0, _tremolo = 1, _fmPhase = 0, _fmDepth = 0;
    // These read `_layer` when they are made, so it must stay declared above them.
    Shaper _low{_layer.lowPass, _layer.resonance, &SoundFilter::low};
    Shaper _high{_layer.highPass, _layer.resonance, &SoundFilter::high};
    Shaper _band{_layer.bandPass, _layer.resonance, &SoundFilter::band};
};

}  // namespace

SoundBuffer PlayLayers(const std::vector<SoundLayer>& layers, float note, float held, int take) {
    // Each take is 1.2 % higher than the one before, so that repeated strokes differ in pitch as
    // well as in noise.
    note *= 1 + 0.012f * take;
    SoundBuffer out;
    // A layer that begins later is held for less, so that all let go together: held for 1 and
    // beginning at 0.3, it gets 0.7. One that begins after the note is let go gets 0 and only its
    // release.
    for (const SoundLayer& layer : layers)
        for (int copy = 0; copy < std::clamp(layer.copies, 1, 8); ++copy)
            LayerPlayer(layer, note, std::max(0.f, held - layer.at), copy, take).AddTo(out);
    return out;
}
