#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/content/assets.h"

/// A value that changes while a sound lasts: one number, or [[seconds, value], …] with straight ways between.
struct SoundTrack {
    std::vector<Vec2> keys;

    bool Empty() const { return keys.empty(); }
    float At(float seconds, float fallback) const;
};

template <>
struct FieldType<SoundTrack> {
    static void Read(SoundTrack& field, const Json& value, FieldReader& reader);
};

enum class eSoundWave { Sine, Triangle, Saw, Square, Noise, Pluck };

/// One simple tone or noise. An instrument or an effect is a few of them at once. Times are in seconds.
struct SoundLayer {
    eSoundWave wave = eSoundWave::Sine;
    float at = 0;
    float gain = 1;
    float pan = 0;  ///< -1 left, 1 right
    /// Hertz in an effect, times the note's frequency in an instrument.
    SoundTrack pitch;

    // Rises, stays, falls to `sustain`, and falls silent in `release` when the note ends.
    float attack = 0.002f, hold = 0, decay = 0.3f, sustain = 0, release = 0.08f;

    /// [times the pitch, gain, times the decay]: what bells, bars and strings are made of. Takes the place of the wave.
    std::vector<Vec3> partials;
    Vec2 vibrato{0, 0};  ///< times a second, semitones
    Vec2 tremolo{0, 0};  ///< times a second, share of the gain
    Vec3 fm{0, 0, 0};    ///< times the pitch, depth, seconds until it has gone; 0 stays
    int copies = 1;      ///< a choir of this many, spread over `detune` cents
    float detune = 0;

    SoundTrack lowPass, highPass, bandPass;  ///< hertz
    float resonance = 0.7f;
    float drive = 0;

    static void Describe(Fields& fields);
};

/// What music is played on; shared by all pieces.
struct SoundInstrument {
    static constexpr const char* kFolder = "sounds";

    std::vector<SoundLayer> layers;

    static void Describe(Fields& fields);
};

/// An instrument and its place in a piece.
struct SoundVoice {
    Asset<SoundInstrument> instrument;
    float gain = 1;
    float pan = 0;
    float step = 0.5f;  ///< beats that each sign of its notes takes

    static void Describe(Fields& fields);
};

/// A stretch of music: what each voice plays, repeated until the beats are full. "D4" is a note, "D4+A4" several at
/// once, "x" a stroke of a drum, "-" holds on, "." is a rest, "|" only helps the eye; "!" behind a note is loud, "?"
/// soft.
struct SoundPart {
    float beats = 16;
    std::map<std::string, std::string> notes;

    static void Describe(Fields& fields);
};

/// How a sound is made: an effect out of `layers`, or music out of voices, parts and their order in `song`.
struct SoundRecipe {
    float volume = 1;  ///< all recipes are equally loud at 1
    bool stereo = false;
    bool loop = false;    ///< what rings on at the end is heard at the beginning
    bool always = false;  ///< a loop that goes on unheard: the air of a place, which no new map begins anew
    float vary = 0;       ///< semitones up or down, others each time, and a little softer
    float hush = 0;       ///< share of the music that falls silent behind it, as small sounds do; 1 takes its place
    std::vector<SoundLayer> layers;

    float tempo = 100;  ///< beats a minute
    std::map<std::string, SoundVoice> voices;
    std::map<std::string, SoundPart> parts;
    std::vector<std::string> song;

    Vec3 echo{0, 0, 0};  ///< seconds, share that comes back, gain
    Vec2 room{0, 0};     ///< seconds that it rings, gain

    static void Describe(Fields& fields);
    /// Known before it has been made.
    float Length() const;
};
