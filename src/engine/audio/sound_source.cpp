#include "engine/audio/sound_source.h"

#include <cmath>

#include "engine/audio/sound_mixer.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"

namespace {

constexpr const char* kMusicGroup = "bgm";
constexpr float kSoftest = 0.8f;  // of what is never struck twice alike
constexpr float kTooLate = 0.3f;  // an effect that could not be made in time is better not heard at all

}  // namespace

void SoundSource::Describe(Fields& fields) {
    fields.Add<&SoundSource::clip, &SoundSource::group, &SoundSource::volume, &SoundSource::pitch, &SoundSource::loop,
               &SoundSource::delay, &SoundSource::spatialBlend, &SoundSource::Play, &SoundSource::Stop>();
}

void SoundSource::Play() {
    StopVoice();
    _playing = clip && activeAndEnabled();
    _time = -delay;
    _varied = _force = 1;
    if (clip && clip->recipe.vary > 0) {
        static Random s_dice(5);  // what is heard draws no lots of the fight
        _varied = std::exp2(s_dice.Range(-clip->recipe.vary, clip->recipe.vary) / 12);
        _force = s_dice.Range(kSoftest, 1);
    }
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

/// What others leave of it: those that matter more, and its likes.
float SoundSource::ShareLeft() const {
    const SoundRecipe& recipe = clip->recipe;
    if (group == kMusicGroup) return SoundMixer::Hushed(recipe.hush >= 1);
    return recipe.vary > 0 && recipe.hush == 0 ? SoundMixer::JoinCrowd() : 1;
}

VoiceState SoundSource::State() const {
    const float gain = volume * _force * SoundMixer::GainOf(group);
    return {gain > 0 ? gain * ShareLeft() : 0, pitch * _varied, loop, spatialBlend, transform().position()};
}

// The voice begins here and not in Play, so that whoever plays a sound can still set it up in the same frame.
void SoundSource::OnLateUpdate() {
    if (!_playing) return;
    if (!clip || (!loop && _time >= clip->length())) return Stop();

    const VoiceState state = State();
    const bool ringsOn = !loop && _time > clip->length() - clip->recipe.room.x;
    if (clip->recipe.hush > 0 && state.gain > 0 && !ringsOn) SoundMixer::Hush(clip->recipe.hush);
    if (_time < 0) {  // its place is empty already
        _time += Time::unscaledDelta();
        return;
    }
    if (loop && _started && !SoundDevice::Has(_voice)) _started = false;  // its device is gone, or comes only now
    if (!_started && volume > 0) {  // a silent one would only take the voice of another
        const double from = clip->recipe.always ? std::fmod(Time::unscaledNow(), clip->length()) : 0;
        const SoundDevice::eStart start = SoundDevice::Start(clip, state, _voice, float(from));
        _started = start != SoundDevice::eStart::NotYet || (!loop && _time > kTooLate);
    } else if (_voice && !(state == _state)) {
        SoundDevice::Change(_voice, state);
    }
    _state = state;
    _time += Time::unscaledDelta() * state.pitch;
}

void SoundSource::StopVoice() {
    if (_voice) SoundDevice::Stop(_voice);
    _voice = 0;
    _started = false;
}
