#include "engine/audio/sound_source.h"

#include "engine/audio/sound_mixer.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"

namespace {

constexpr float kTooLate = 0.3f;  // an effect that could not be made in time is better not heard at all

}  // namespace

void SoundSource::Describe(Fields& fields) {
    fields("clip", &SoundSource::clip)("group", &SoundSource::group)("volume", &SoundSource::volume);
    fields("pitch", &SoundSource::pitch)("loop", &SoundSource::loop)("spatialBlend", &SoundSource::spatialBlend);
    fields("Play", &SoundSource::Play)("Stop", &SoundSource::Stop);
}

void SoundSource::Play() {
    StopVoice();
    _playing = clip && activeAndEnabled();
    _time = 0;
}

void SoundSource::Stop() {
    StopVoice();
    _playing = false;
}

void SoundSource::OnEnabled() {
    Play();
}
void SoundSource::OnDisabled() {
    Stop();
}

VoiceState SoundSource::State() const {
    return {volume * SoundMixer::GainOf(group), pitch, loop, spatialBlend, transform().position()};
}

// The voice begins here and not in Play, so that whoever plays a sound can still set it up in the same frame.
void SoundSource::OnLateUpdate() {
    if (!_playing) return;
    if (!clip || (!loop && _time >= clip->length())) return Stop();

    const VoiceState state = State();
    if (!_started) {
        const SoundDevice::eStart start = SoundDevice::Start(clip, state, _voice);
        _started = start != SoundDevice::eStart::NotYet || (!loop && _time > kTooLate);
    } else if (_voice && !(state == _state)) {
        SoundDevice::Change(_voice, state);
    }
    _state = state;
    _time += Time::unscaledDelta() * pitch;
}

void SoundSource::StopVoice() {
    if (_voice) SoundDevice::Stop(_voice);
    _voice = 0;
    _started = false;
}
