#include "engine/audio/sound_device.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <mutex>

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

// Which device it is, counted from 1: headphones that come back are another one. 0 while there is none.
std::atomic<int> s_device = 0;
std::atomic<bool> s_isBeingOpened = false;
std::atomic<bool> s_isPaused = false;
bool s_isWanted = false;
Opened s_opened;
std::mutex s_change;  // no buffer is filled while one device takes the place of another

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

void PauseNow(bool paused) {
    using Call = void (*)(ALCdevice*);
    const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (const auto call = reinterpret_cast<Call>(alcGetProcAddress(s_opened.device, name))) call(s_opened.device);
}

void CloseNow() {
    alcMakeContextCurrent(nullptr);
    if (s_opened.context) alcDestroyContext(s_opened.context);
    if (s_opened.device) alcCloseDevice(s_opened.device);
    s_opened = {};
}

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
    if (s_opened.all.empty()) return false;
    static int s_count = 0;
    s_device = ++s_count;
    if (s_isPaused) PauseNow(true);
    return true;
}

/// In place of the one that was there.
void FindDevice() {
    constexpr ALCint kFormat[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // some devices cut peaks off instead
    const std::lock_guard guard(s_change);
    CloseNow();
    if (!OpenNow(alcOpenDevice(nullptr), kFormat)) CloseNow();
    s_isBeingOpened = false;
}

bool IsReady(const SoundClip& clip) {
    return clip.made->device != 0 && clip.made->device == s_device;
}

void Make(const SoundClip& clip) {
    if (s_device != 0) {
        const SoundSamples samples = RenderSound(clip.recipe);
        const std::lock_guard guard(s_change);
        if (const int device = s_device) {
            ALuint buffer = 0;
            alGenBuffers(1, &buffer);
            alBufferData(buffer, samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.values.data(),
                         static_cast<ALsizei>(samples.values.size() * sizeof(samples.values[0])), samples.rate);
            clip.made->buffer = buffer;
            clip.made->device = device;
        }
    }
    clip.made->asked = false;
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

struct Voice {
    ALuint source;
    Asset<SoundClip> clip;  // a buffer cannot go before its last voice
};
std::map<int, Voice> s_voices;  // no number comes twice: who has lost his voice with its device stops nobody else's

/// A voice that was stopped while it sounded.
struct Fading {
    int voice;
    float gain, seconds;
};
std::vector<Fading> s_fading;

void Free(int voice) {
    const auto found = s_voices.find(voice);
    alSourceStop(found->second.source);
    alSourcei(found->second.source, AL_BUFFER, 0);
    s_opened.free.push_back(found->second.source);
    s_voices.erase(found);
}

void FadeStopped() {
    std::erase_if(s_fading, [](Fading& fading) {
        fading.seconds -= Time::unscaledDelta();
        if (fading.seconds <= 0) return Free(fading.voice), true;
        alSourcef(s_voices.at(fading.voice).source, AL_GAIN, fading.gain * fading.seconds / kFadeOut);
        return false;
    });
}

void ForgetVoices() {
    s_device = 0;
    s_fading.clear();
    s_voices.clear();
}

/// What sound could come out of: cards, and the server that leads to headphones without any. Empty while there is
/// nothing, so that no driver is asked in vain: they choose once for all how they play, and complain aloud.
std::string WaysOut() {
    std::string ways;
    for (const char* name : {"ALSOFT_DRIVERS", "PULSE_SERVER"})
        if (std::getenv(name)) ways += name;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/asound", none))
        if (const std::string name = entry.path().filename(); name.starts_with("card") && name != "cards") ways += name;
    const char* runtime = std::getenv("XDG_RUNTIME_DIR");
    if (runtime && std::filesystem::exists(std::filesystem::path(runtime) / "pulse/native", none)) ways += "pulse";
    return ways;
}

/// When it is looked for next, in seconds of real time.
struct Search {
    double nextLook = 0, nextTry = 0, wait = kLook;
    std::string tried;

    static constexpr double kLook = 1;
};
Search s_search;

/// Headphones are unplugged, servers start anew, and some come later than the game.
void FollowDevice() {
    const double now = Time::unscaledNow();
    if (!s_isWanted || s_isRecorded || s_isBeingOpened || now < s_search.nextLook) return;
    s_search.nextLook = now + Search::kLook;
    if (s_device != 0) {
        ALCint isThere = ALC_TRUE;
        alcGetIntegerv(s_opened.device, ALC_CONNECTED, 1, &isThere);
        if (isThere) return;
        ForgetVoices();
        s_search = {.nextLook = s_search.nextLook};
    }
    const std::string ways = WaysOut();
    if (ways.empty() || (ways == s_search.tried && now < s_search.nextTry)) return;
    s_search.tried = ways;
    s_search.nextTry = now + s_search.wait;
    s_search.wait *= 2;  // what fails again and again is asked less and less
    // Asked without a sound card, these drivers fill the terminal with complaints. The others answer quietly.
    if (ways.find("card") == std::string::npos)
        ::setenv("ALSOFT_DRIVERS", "-alsa,-sndio,-oss,-solaris,", /*overwrite=*/0);
    s_isBeingOpened = true;
    Maker().Do(&FindDevice);
}

}  // namespace

MadeSound::~MadeSound() {
    if (buffer && device == s_device) alDeleteBuffers(1, &buffer);
}

void SoundDevice::Open() {
    if (std::exchange(s_isWanted, true)) return;
    ::setenv("ALSOFT_LOGLEVEL", "0", /*overwrite=*/0);  // silence says enough
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Deliver, &FollowDevice), true);
    FollowDevice();
}

void SoundDevice::OpenToRecord() {
    constexpr ALCint kFormat[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, kSoundRate, 0};
    s_isRecorded = s_isWanted = OpenNow(alcLoopbackOpenDeviceSOFT(nullptr), kFormat);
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
    s_isWanted = s_isRecorded = false;
    Maker().Stop();
    MusicMaker().Stop();
    s_isBeingOpened = false;
    s_search = {};
    s_begun.clear();
    ForgetVoices();
    CloseNow();
}

void SoundDevice::SetPaused(bool paused) {
    s_isPaused = paused;
    if (s_device != 0) PauseNow(paused);
}

void SoundDevice::SetListener(const Vec3& position, const Quat& rotation) {
    s_ears = position;
    if (s_device == 0) return;
    const Vec3 forward = rotation * kForward, up = rotation * kUp;
    const float facing[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, facing);
}

void SoundDevice::Prepare(const Asset<SoundClip>& clip) {
    if ((s_device == 0 && !s_isBeingOpened) || s_isRecorded || IsReady(*clip)) return;
    if (!clip->made->asked.exchange(true)) Maker().Do([clip] { MakeInTurn(clip); });
}

SoundDevice::eStart SoundDevice::Start(const Asset<SoundClip>& clip, const VoiceState& state, int& voice, float from) {
    if (s_device == 0) return s_isBeingOpened ? eStart::NotYet : eStart::Silent;
    if (s_isRecorded && !IsReady(*clip)) Make(*clip);
    if (!IsReady(*clip)) {
        Prepare(clip);  // it may have been read before the device was there
        return eStart::NotYet;
    }
    if (s_opened.free.empty() && !s_fading.empty()) {
        Free(s_fading.front().voice);
        s_fading.erase(s_fading.begin());
    }
    if (s_opened.free.empty()) return eStart::Silent;
    const ALuint source = s_opened.free.back();
    s_opened.free.pop_back();
    alSourcei(source, AL_BUFFER, static_cast<ALint>(clip->made->buffer));
    Apply(source, state);
    alSourcef(source, AL_SEC_OFFSET, from);
    alSourcePlay(source);
    static int s_last = 0;
    voice = ++s_last;
    s_voices[voice] = {source, clip};
    if (s_isRecorded) s_begun.emplace_back(clip, state);
    return eStart::Playing;
}

bool SoundDevice::Has(int voice) {
    return s_voices.contains(voice);
}

void SoundDevice::Change(int voice, const VoiceState& state) {
    if (const auto found = s_voices.find(voice); found != s_voices.end()) Apply(found->second.source, state);
}

void SoundDevice::Stop(int voice) {
    const auto found = s_voices.find(voice);
    if (found == s_voices.end()) return;
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Draw, &FadeStopped), true);
    const ALuint source = found->second.source;
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING) return Free(voice);
    float gain = 0;
    alGetSourcef(source, AL_GAIN, &gain);
    s_fading.push_back({voice, gain, kFadeOut});
}
