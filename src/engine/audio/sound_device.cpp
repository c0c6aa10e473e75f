#include "engine/audio/sound_device.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/audio/sound_buffer.h"
#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_render.h"
#include "engine/core/main_loop.h"
#include "engine/core/worker.h"

namespace {

constexpr int kMostVoices = 64;
// The player's ears hang high above the fight: everything on the screen is about equally loud.
constexpr float kNear = 20, kFar = 60;
constexpr float kSlowest = 0.01f;  // below this a sound stands still
constexpr float kFadeOut = 0.08f;
// Clips keep room for the peaks of short blows; together they hardly ever meet.
constexpr float kLouder = 2;
// Slower than what is usual, and nothing hisses above music of half the rate and what is played at another pitch.
constexpr ALint kSincResampler = 3;

struct Opened {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::vector<ALuint> free, all;
};

std::atomic<bool> s_isOpen = false;
std::atomic<bool> s_wanted = false;  // set while the device is open or being opened
Opened s_opened;

Worker& Maker() {
    static Worker s_worker;
    return s_worker;
}

/// Music takes a hundred times longer than a click, which must not wait for it.
Worker& MusicMaker() {
    static Worker s_worker;
    return s_worker;
}

bool s_isRecorded = false;
std::vector<std::pair<Asset<SoundClip>, VoiceState>> s_begun;  // while it is recorded

bool OpenNow(ALCdevice* device, const ALCint* format) {
    s_opened.device = device;
    if (!s_opened.device) return false;
    s_opened.context = alcCreateContext(s_opened.device, format);
    if (!s_opened.context || !alcMakeContextCurrent(s_opened.context)) return false;
    alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
    alDopplerFactor(0);
    alListenerf(AL_GAIN, kLouder);
    alGetError();
    const ALint resampler = std::min(kSincResampler, alGetInteger(AL_NUM_RESAMPLERS_SOFT) - 1);
    for (int k = 0; k < kMostVoices; ++k) {
        ALuint source = 0;
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) break;
        alSourcef(source, AL_REFERENCE_DISTANCE, kNear);
        alSourcef(source, AL_MAX_DISTANCE, kFar);
        alSourcei(source, AL_SOURCE_RESAMPLER_SOFT, resampler);
        s_opened.all.push_back(source);
    }
    s_opened.free = s_opened.all;
    return !s_opened.all.empty();
}

void Make(const SoundClip& clip) {
    if (!s_isOpen) return;
    const SoundSamples samples = RenderSound(clip.recipe);
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.values.data(),
                 static_cast<ALsizei>(samples.values.size() * sizeof(samples.values[0])), samples.rate);
    clip.made->buffer = buffer;
    clip.made->ready = true;
}

void MakeInTurn(const Asset<SoundClip>& clip) {
    if (clip->recipe.song.empty())
        Make(*clip);
    else
        MusicMaker().Do([clip] { Make(*clip); });
}

// From our left-handed space into OpenAL's.
void Set(ALuint source, ALenum what, const Vec3& v) {
    alSource3f(source, what, v.x, v.y, -v.z);
}

Vec3 s_ears{0, 0, 0};

void Apply(ALuint source, const VoiceState& state) {
    alSourcef(source, AL_GAIN, state.gain);
    alSourcef(source, AL_PITCH, std::max(state.pitch, kSlowest));
    alSourcei(source, AL_LOOPING, state.loop);
    alSourcei(source, AL_SOURCE_RELATIVE, state.spatialBlend <= 0);
    Set(source, AL_POSITION, state.spatialBlend <= 0 ? Vec3(0) : Lerp(s_ears, state.position, state.spatialBlend));
}

/// A voice that was stopped while it sounded.
struct Fading {
    ALuint source;
    float gain, seconds;
};
std::vector<Fading> s_fading;
std::map<ALuint, Asset<SoundClip>> s_heard;  // a buffer cannot go before its last voice

void Free(ALuint source) {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    s_heard.erase(source);
    s_opened.free.push_back(source);
}

void FadeStopped() {
    std::erase_if(s_fading, [](Fading& voice) {
        voice.seconds -= Time::unscaledDelta();
        if (voice.seconds <= 0) return Free(voice.source), true;
        alSourcef(voice.source, AL_GAIN, voice.gain * voice.seconds / kFadeOut);
        return false;
    });
}

}  // namespace

MadeSound::~MadeSound() {
    if (buffer && s_isOpen) alDeleteBuffers(1, &buffer);
}

void SoundDevice::Open() {
    if (s_wanted.exchange(true)) return;
    // Asked without a sound card, these drivers fill the terminal with complaints. The others answer quietly.
    if (!std::filesystem::exists("/proc/asound/card0"))
        ::setenv("ALSOFT_DRIVERS", "-alsa,-sndio,-oss,-solaris,", /*overwrite=*/0);
    Maker().Do([] {
        constexpr ALCint kFormat[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // some devices cut peaks off instead
        s_isOpen = s_wanted = OpenNow(alcOpenDevice(nullptr), kFormat);
    });
}

void SoundDevice::OpenToRecord() {
    constexpr ALCint kFormat[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, kSoundRate, 0};
    s_isRecorded = s_isOpen = s_wanted = OpenNow(alcLoopbackOpenDeviceSOFT(nullptr), kFormat);
}

std::vector<std::pair<Asset<SoundClip>, VoiceState>> SoundDevice::TakeBegun() {
    return std::exchange(s_begun, {});
}

void SoundDevice::Record(std::vector<float>& samples, int moments) {
    const std::size_t before = samples.size();
    samples.resize(before + 2 * moments);
    alcRenderSamplesSOFT(s_opened.device, samples.data() + before, moments);
}

void SoundDevice::Close() {
    s_wanted = false;
    Maker().Stop();
    MusicMaker().Stop();
    s_isOpen = s_isRecorded = false;
    alcMakeContextCurrent(nullptr);
    s_fading.clear();
    s_heard.clear();
    s_begun.clear();
    if (s_opened.context) alcDestroyContext(s_opened.context);
    if (s_opened.device) alcCloseDevice(s_opened.device);
    s_opened = {};
}

void SoundDevice::SetPaused(bool paused) {
    if (!s_isOpen) return;
    using Call = void (*)(ALCdevice*);
    const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (const auto call = reinterpret_cast<Call>(alcGetProcAddress(s_opened.device, name))) call(s_opened.device);
}

void SoundDevice::SetListener(const Vec3& position, const Quat& rotation) {
    s_ears = position;
    if (!s_isOpen) return;
    const Vec3 forward = rotation * kForward, up = rotation * kUp;
    const float facing[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, facing);
}

void SoundDevice::Prepare(const Asset<SoundClip>& clip) {
    if (s_wanted && !s_isRecorded && !clip->made->asked.exchange(true)) Maker().Do([clip] { MakeInTurn(clip); });
}

SoundDevice::eStart SoundDevice::Start(const Asset<SoundClip>& clip, const VoiceState& state, int& voice, float from) {
    if (!s_wanted) return eStart::Silent;
    if (s_isRecorded && !clip->made->ready) Make(*clip);
    if (!clip->made->ready) {
        Prepare(clip);  // it may have been read before the device was there
        return eStart::NotYet;
    }
    if (s_opened.free.empty() && !s_fading.empty()) {
        Free(s_fading.front().source);
        s_fading.erase(s_fading.begin());
    }
    if (s_opened.free.empty()) return eStart::Silent;
    const ALuint source = s_opened.free.back();
    s_opened.free.pop_back();
    alSourcei(source, AL_BUFFER, static_cast<ALint>(clip->made->buffer));
    Apply(source, state);
    alSourcef(source, AL_SEC_OFFSET, from);
    s_heard[source] = clip;
    alSourcePlay(source);
    voice = static_cast<int>(source);
    if (s_isRecorded) s_begun.emplace_back(clip, state);
    return eStart::Playing;
}

void SoundDevice::Change(int voice, const VoiceState& state) {
    if (s_isOpen) Apply(static_cast<ALuint>(voice), state);
}

void SoundDevice::Stop(int voice) {
    if (!s_isOpen) return;
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Draw, &FadeStopped), true);
    const auto source = static_cast<ALuint>(voice);
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING) return Free(source);
    float gain = 0;
    alGetSourcef(source, AL_GAIN, &gain);
    s_fading.push_back({source, gain, kFadeOut});
}
