#pragma once
#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_device.h"
#include "engine/core/component.h"

/// Plays a clip, from its beginning each time it is switched on. All fields may be changed while it plays.
///
/// Whether it plays is counted by the clock of the game and is the same with and without a device.
class SoundSource final : public Component {
public:
    static void Describe(Fields& fields);

    Asset<SoundClip> clip;
    std::string group;
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    float delay = 0;         ///< seconds until it begins
    float spatialBlend = 0;  ///< 0: the same everywhere; 1: it comes from where its object is

    /// From the beginning, also when it plays already.
    void Play();
    void Stop();
    bool playing() const { return _playing; }

    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    float ShareLeft() const;
    VoiceState State() const;
    void StopVoice();

    bool _playing = false;
    bool _started = false;
    float _time = 0;
    float _varied = 1, _force = 1;
    int _voice = 0;
    VoiceState _state;
};
