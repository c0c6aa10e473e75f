#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/load.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class SoundSource;
struct SoundClip;

/// Plays everything that is heard: one piece of music at a time, and sounds from a pool of sources.
class SoundManager final : public ProcessInstance<SoundManager> {
public:
    // Groups of sounds that have a volume of their own.
    static constexpr const char* kBgmGroup = "bgm";
    static constexpr const char* kSeGroup = "se";  ///< in the world
    static constexpr const char* kUiGroup = "ui";

    /// 0 to 1.
    void SetBgmVolume(float normalizedValue);
    void SetSeVolume(float normalizedValue);
    void SetUiVolume(float normalizedValue);

    /// The content at that address has a BGMInfo.
    void PlayBgm(const std::string& address, float fadeTime);
    void PlayBgm(const Asset<SoundClip>& clip, float volume, float fadeTime);
    void StopBGM(float fadeTime);
    void FadeInBGM(float timeToReach);
    void FadeOutBGM(float timeToReach);
    void PlayLobbyBgm(int chapter, float fadeTime);
    void PlayBattleBgm(const std::string& actorId, float fadeTime);
    void PlayNodeWarBgm(float fadeTime);

    /// The source goes back to the pool by itself; one that loops is stopped by switching its object off.
    Ref<SoundSource> PlayClipAtPoint(const Asset<SoundClip>& clip, const Vec3& position, float volume = 1,
                                     bool loop = false);
    Ref<SoundSource> PlaySFX(const Asset<SoundClip>& clip, float volume = 1, float pitch = 1, bool loop = false);
    /// One of the SFXContainer.
    void PlaySFX(const std::string& name);
    void LoadInApkSFXContainer();

    /// Pitch of what sounds in the world.
    void TimeScale(float timeScale);

    /// Two of the same within a moment would only be loud: ask before playing, register when playing.
    bool CheckSameFrameSound(const std::string& name) const;
    void RegisterCharacterSound(const std::string& name);

    void OnCreated() override;
    void OnUpdate() override;

private:
    static constexpr float CheckDelay = 0.15f;

    struct Taken {
        Ref<SoundSource> source;
        bool inWorld;
        bool fades = false;
    };
    Ref<SoundSource> Take(bool inWorld);
    static void Start(SoundSource& source, const Asset<SoundClip>& clip, float volume, float pitch, bool loop);
    void FadeTunes();
    static Routine ChangeBgm(Ref<SoundManager> self, Asset<SoundClip> clip, float volume, float fadeTime);

    Ref<SoundSource> _audioSourceForBGM;
    RoutineHandle _fadeCoroutine;
    std::vector<Taken> _sources;
    float _timeScale = 1;
    std::unordered_map<std::string, double> _cachedLastTimeList;
    std::string _reservedBGMAddress;
    Load<> _inApkSFXContainer;
};
