/*
 * Plays music through one looping source and effects through a growing set of reusable ones. Music
 * is requested by address, loaded, checked against the latest request and then changed by a
 * routine that fades the mixer group out and in. For effects, Take finds or makes a source, Start
 * sets it up and switches its holder on, and OnUpdate switches it off when it has ended. An active
 * holder thus means that the source is taken. Sounds in the world follow the time scale with their
 * pitch, those of the interface do not.
 */
#include "game/basics/sound/sound_manager.h"

#include <cmath>

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/option_manager.h"
#include "game/basics/sound/bgm_info.h"
#include "game/basics/sound/sfx_container.h"
#include "game/basics/table_data_manager.h"

namespace {

/// Silence has no logarithm.
float Decibels(float normalizedValue, float steepness) {
    // At 0.5 a steepness of 20 gives about -6 dB and one of 40 about -12 dB; 1 gives 0 dB with
    // either.
    return normalizedValue > 0 ? steepness * std::log10(normalizedValue) : SoundMixer::kSilent;
}

}  // namespace

void SoundManager::OnCreated() {
    _audioSourceForBGM = object().Add<SoundSource>();
    _audioSourceForBGM->group = kBgmGroup;
    _audioSourceForBGM->loop = true;
}

void SoundManager::SetBgmVolume(float normalizedValue) {
    SoundMixer::SetLevel(kBgmGroup, Decibels(normalizedValue, 20));
}

void SoundManager::SetSeVolume(float normalizedValue) {
    SoundMixer::SetLevel(kSeGroup, Decibels(normalizedValue, 40));
}

void SoundManager::SetUiVolume(float normalizedValue) {
    SoundMixer::SetLevel(kUiGroup, Decibels(normalizedValue, 40));
}

void SoundManager::PlayBgm(const std::string& address, float fadeTime) {
    // Set before the request, since the callback compares the loaded music with it and drops what
    // is no longer wanted.
    _reservedBGMAddress = address;
    const auto play = Bind([this, fadeTime](const Ref<SceneObject>& prefab) {
        const auto* info = prefab->Get<BGMInfo>();
        // Whoever asked last is heard, whichever has been loaded last.
        if (info && info->addressForVerify == _reservedBGMAddress) PlayBgm(info->audioClip, info->volume, fadeTime);
    });
    AddressableAssetLoadManager::GetAddressableGameObject(address, play);
}

void SoundManager::PlayBgm(const Asset<SoundClip>& clip, float volume, float fadeTime) {
    FadeTunes();
    // A change still under way is stopped first, or two routines would work on the same source.
    _fadeCoroutine.Stop();
    _fadeCoroutine = Run(ChangeBgm(this, clip, volume, fadeTime));
}

/// Whoever has left the page of a victory hears the next fight, not the rest of the fanfare.
void SoundManager::FadeTunes() {
    // Marks effects whose clip has a song; OnUpdate then lowers them. Whether it plays is asked
    // first, as a source at rest need not have a clip, and a mark once set stays until the source
    // is free.
    for (Taken& taken : _sources) taken.fades |= taken.source->playing() && !taken.source->clip->recipe.song.empty();
}

void SoundManager::StopBGM(float fadeTime) {
    // A null clip makes ChangeBgm fade out and stop without starting anything. When no music
    // plays, there is nothing to do.
    if (_audioSourceForBGM->playing()) PlayBgm(nullptr, 0, fadeTime);
}

Routine SoundManager::ChangeBgm(Ref<SoundManager> self, Asset<SoundClip> clip, float volume, float fadeTime) {
    float fadeIn = fadeTime;
    if (self->_audioSourceForBGM->playing()) {
        // From one piece to another, 2 seconds become 1.5 for fading out and 0.5 for fading in.
        // For mere stopping the whole time goes into fading out, and from silence the whole time
        // goes into fading in.
        const float fadeOut = clip ? fadeTime * 0.75f : fadeTime;
        fadeIn = fadeTime - fadeOut;
        self->FadeOutBGM(fadeOut);
        // Waits in real time, so that a slowed or halted game does not hold up the change.
        co_await RealSeconds(fadeOut);
    }
    SoundSource& source = *self->_audioSourceForBGM;
    source.Stop();
    if (!clip) co_return;
    source.clip = clip;
    source.volume = volume;
    source.Play();
    // The group may still be at 0 from an earlier fade-out, even one from StopBGM, so this is
    // needed after each start.
    self->FadeInBGM(fadeIn);
}

void SoundManager::FadeInBGM(float timeToReach) {
    SoundMixer::FadeTo(kBgmGroup, 1, timeToReach);
}

void SoundManager::FadeOutBGM(float timeToReach) {
    SoundMixer::FadeTo(kBgmGroup, 0, timeToReach);
}

void SoundManager::PlayLobbyBgm(int chapter, float fadeTime) {
    const auto* row = TableDataManager::instance().FindChapterTableData(chapter);
    // For an unknown chapter the present music goes on.
    if (row) PlayBgm(row->chapterMusic, fadeTime);
}

void SoundManager::PlayBattleBgm(const std::string& actorId, float fadeTime) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // An actor without a row, or with an empty entry, gets the common battle music.
    PlayBgm(row && !row->battltMusicOverriding.empty() ? row->battltMusicOverriding : "BGM_ChapterBattle", fadeTime);
}

void SoundManager::PlayNodeWarBgm(float fadeTime) {
    PlayBgm("BGM_NodeWar", fadeTime);
}

// Returns a source whose holder is off, and makes a new one if there is none. The two kinds are
// not mixed, because group and spatial blend are set once, when the source is made. The holder is
// still off on return, so a second Take before Start would give the same source.
Ref<SoundSource> SoundManager::Take(bool inWorld) {
    for (const Taken& taken : _sources)
        if (taken.inWorld == inWorld && !taken.source->object().activeSelf()) return taken.source;
    const Ref<SceneObject> holder = SceneObject::Create("cachedAudioSource", &object());
    // Off before the source is added, so that it counts as free and does not start before Start
    // has given it a clip.
    holder->SetActive(false);
    const Ref<SoundSource> source = holder->Add<SoundSource>();
    source->group = inWorld ? kSeGroup : kUiGroup;
    source->spatialBlend = inWorld ? 1 : 0;
    _sources.push_back({source, inWorld});
    return source;
}

Ref<SoundSource> SoundManager::PlayClipAtPoint(const Asset<SoundClip>& clip, const Vec3& position, float volume,
                                               bool loop) {
    const Ref<SoundSource> source = Take(true);
    source->transform().SetPosition(position);
    // The time scale serves as pitch, so a sound that begins in slow motion is as low as those
    // already running.
    Start(*source, clip, volume, _timeScale, loop);
    return source;
}

Ref<SoundSource> SoundManager::PlaySFX(const Asset<SoundClip>& clip, float volume, float pitch, bool loop) {
    const Ref<SoundSource> source = Take(false);
    Start(*source, clip, volume, pitch, loop);
    // Once the sound has ended, the same source may be handed out for another one; whoever keeps
    // it must reckon with that.
    return source;
}

void SoundManager::Start(SoundSource& source, const Asset<SoundClip>& clip, float volume, float pitch, bool loop) {
    source.clip = clip;
    source.volume = volume;
    source.pitch = pitch;
    source.loop = loop;
    // Comes last, as switching the holder on sets the sound going with the values above.
    source.object().SetActive(true);
}

void SoundManager::OnUpdate() {
    constexpr float kFadeSeconds = 0.8f;
    for (Taken& taken : _sources) {
        // Unscaled time again. A tune at volume 1 is gone after 0.8 seconds, one at 0.5 after 0.4.
        if (taken.fades) taken.source->volume -= Time::unscaledDelta() / kFadeSeconds;
        // Volume 0 counts as ended too, which is how a faded tune frees its source. A looping
        // sound stays until its holder is switched off or its volume reaches 0.
        if (taken.source->playing() && taken.source->volume > 0) continue;
        taken.source->object().SetActive(false);
        // Cleared, or the next sound on this source would fade from its start.
        taken.fades = false;
    }
}

void SoundManager::LoadInApkSFXContainer() {
    // A handle that is valid already, loaded or still loading, is kept, so repeated calls do not
    // load again.
    if (!_inApkSFXContainer.IsValid()) _inApkSFXContainer = Load("InApkSFXContainer");
}

void SoundManager::PlaySFX(const std::string& name) {
    // Before the container has been loaded, a sound is left out without an error; the message
    // below is for names missing from a loaded one.
    if (!_inApkSFXContainer.Succeeded() || OptionManager::instance().systemVolume() == 0) return;
    for (const SoundData& sound : _inApkSFXContainer.result()->Need<SFXContainer>().sfxData)
        if (sound.name == name) {
            PlaySFX(sound.audioClip, sound.volume, sound.pitch);
            return;
        }
    Log::Error("Not found SFX. name = {}", name);
}

void SoundManager::TimeScale(float timeScale) {
    // Kept for sounds that start later; the loop brings those already running in the world to the
    // same pitch.
    _timeScale = timeScale;
    for (const Taken& taken : _sources)
        if (taken.inWorld && taken.source->object().activeSelf()) taken.source->pitch = timeScale;
}

bool SoundManager::CheckSameFrameSound(const std::string& name) const {
    const auto last = _cachedLastTimeList.find(name);
    // A name that has not been registered counts as not heard. For others the answer is true until
    // CheckDelay has passed since the last registration.
    return last != _cachedLastTimeList.end() && Time::now() < last->second + CheckDelay;
}

void SoundManager::RegisterCharacterSound(const std::string& name) {
    // Overwrites the earlier time, so there is one entry for each name.
    _cachedLastTimeList[name] = Time::now();
}
