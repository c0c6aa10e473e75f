#pragma once
#include <utility>
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/math.h"

struct SoundClip;

/// How a voice sounds at the moment.
struct VoiceState {
    float gain = 1, pitch = 1;
    bool loop = false;
    float spatialBlend = 0;  ///< 0: the same everywhere; 1: it comes from its position
    Vec3 position{0, 0, 0};

    bool operator==(const VoiceState&) const = default;
};

/// The loudspeakers. Without any, or before `Open`, everything goes on in silence. They may come and go: what is played
/// again and again begins anew then, the rest is over.
class SoundDevice {
public:
    /// Returns at once; the device is found beside the game.
    static void Open();
    /// In place of loudspeakers `Record` gets what they would play, as fast as it is called; no clip keeps anybody
    /// waiting.
    static void OpenToRecord();
    static void Close();
    /// What has begun since this was last asked, and how loud.
    static std::vector<std::pair<Asset<SoundClip>, VoiceState>> TakeBegun();
    /// What follows, for so many moments of `kSoundRate`: two channels by turns, cut off by loudspeakers above 1.
    static void Record(std::vector<float>& samples, int moments);
    /// While the program is in the background.
    static void SetPaused(bool paused);

    /// Where the player hears from.
    static void SetListener(const Vec3& position, const Quat& rotation);

    /// Has the clip made, so that it is there when it is played.
    static void Prepare(const Asset<SoundClip>& clip);

    enum class eStart { NotYet, Silent, Playing };
    /// `NotYet` while the clip is being made; `Silent` without a device or with too many voices at once. `from` seconds
    /// of the clip are left out.
    static eStart Start(const Asset<SoundClip>& clip, const VoiceState& state, int& voice, float from = 0);
    /// False once its device is gone.
    static bool Has(int voice);
    static void Change(int voice, const VoiceState& state);
    /// What still sounds fades at once, but without a click.
    static void Stop(int voice);
};
