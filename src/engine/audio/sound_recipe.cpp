/*
 * Reads recipes from their fields, evaluates values that change over time, and tells how long a
 * sound will last without making it. The length is the longer of song and layers, and unless the
 * recipe loops, what rings on is added.
 */
#include "engine/audio/sound_recipe.h"

#include <cmath>

float SoundTrack::At(float seconds, float fallback) const {
    if (keys.empty()) return fallback;
    // Needs keys in order of time, as the first one later than `seconds` ends the stretch: [[0,
    // 100], [2, 300]] gives 150 at 0.5. After the last key its value stays.
    for (size_t k = 1; k < keys.size(); ++k)
        if (seconds < keys[k].x) return Lerp(keys[k - 1].y, keys[k].y, InverseLerp(keys[k - 1].x, keys[k].x, seconds));
    return keys.back().y;
}

void FieldType<SoundTrack>::Read(SoundTrack& field, const Json& value, FieldReader& reader) {
    // A single key gives the same value at any time.
    if (value.IsNumber())
        field.keys = {Vec2(0, value.ToFloat())};
    else
        FieldType<std::vector<Vec2>>::Read(field.keys, value, reader);
}

void SoundLayer::Describe(Fields& fields) {
    fields.Add<&SoundLayer::wave, &SoundLayer::at, &SoundLayer::gain, &SoundLayer::pan, &SoundLayer::attack,
               &SoundLayer::hold, &SoundLayer::decay, &SoundLayer::sustain, &SoundLayer::release, &SoundLayer::drive,
               &SoundLayer::pitch, &SoundLayer::partials, &SoundLayer::vibrato, &SoundLayer::tremolo, &SoundLayer::fm,
               &SoundLayer::copies, &SoundLayer::detune, &SoundLayer::resonance, &SoundLayer::lowPass,
               &SoundLayer::highPass, &SoundLayer::bandPass>();
}

void SoundInstrument::Describe(Fields& fields) {
    fields.Add<&SoundInstrument::layers>();
}

void SoundVoice::Describe(Fields& fields) {
    fields.Add<&SoundVoice::instrument, &SoundVoice::gain, &SoundVoice::pan, &SoundVoice::step>();
}

void SoundPart::Describe(Fields& fields) {
    fields.Add<&SoundPart::beats, &SoundPart::notes>();
}

void SoundRecipe::Describe(Fields& fields) {
    fields.Add<&SoundRecipe::volume, &SoundRecipe::stereo, &SoundRecipe::loop, &SoundRecipe::layers,
               &SoundRecipe::tempo, &SoundRecipe::voices, &SoundRecipe::parts, &SoundRecipe::song, &SoundRecipe::echo,
               &SoundRecipe::room, &SoundRecipe::vary, &SoundRecipe::hush, &SoundRecipe::always>();
}

float SoundRecipe::Length() const {
    float beats = 0;
    // A part counts each time the song names it; a name without a part adds nothing. 32 beats at
    // tempo 100 last 19.2 seconds.
    for (const std::string& name : song)
        if (const auto part = parts.find(name); part != parts.end()) beats += part->second.beats;
    float length = beats * 60 / tempo;
    for (const SoundLayer& layer : layers)
        length = std::max(length, layer.at + layer.attack + layer.hold + layer.decay);
    if (loop) return length;
    // Lasts until the repeats have sunk to about a thousandth: 0.3 seconds apart with a share of
    // 0.5, that is about 3 seconds. The clamp keeps the logarithm finite and away from 0, where a
    // share of 1 would divide by it.
    const float echoes = echo.z > 0 ? echo.x * 6.9f / -std::log(std::clamp(echo.y, 0.01f, 0.9f)) : 0;
    return length + std::max(room.y > 0 ? room.x : 0, echoes);
}
