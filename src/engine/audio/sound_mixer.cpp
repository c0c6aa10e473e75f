/*
 * Works out factors for loudness, all in real time. A group's gain joins its level with its fade,
 * while two hushed levels, shared by all groups, make room for sounds that others step back for.
 * `Hush` only notes a wish; the next `Hushed` or `JoinCrowd` for which time has passed moves the
 * levels towards it.
 */
#include "engine/audio/sound_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"

namespace {

struct Group {
    float level = 0;
    float from = 1, to = 1;
    double begin = 0;
    float seconds = 0;

    float Fade() const {
        const double passed = Time::unscaledNow() - begin;
        // With 0 seconds the first branch is taken, so nothing is divided by 0.
        return passed >= seconds ? to : Lerp(from, to, float(passed / seconds));
    }
};

Group& Find(const std::string& name) {
    static std::map<std::string, Group> s_groups;
    return s_groups[name];
}

/// Steps back at once and comes back slowly.
struct HushedLevel {
    float wanted = 0, level = 0;

    void Follow(float seconds) {
        // A full step back takes 0.08 seconds, the return 0.9: after 0.016 seconds the level may
        // have risen by 0.2.
        const float step = seconds / (wanted > level ? 0.08f : 0.9f);
        level += std::clamp(wanted - level, -step, step);
        // The wish lasts for one step, so `Hush` has to be called again in each frame.
        wanted = 0;
    }
};
HushedLevel s_byEffects, s_byTunes;

void FollowHushed() {
    static double s_last = Time::unscaledNow();
    // A second call at the same time must not step again: the wish is already cleared.
    if (const auto passed = float(Time::unscaledNow() - s_last); passed > 0) {
        s_byEffects.Follow(passed);
        s_byTunes.Follow(passed);
        s_last = Time::unscaledNow();
    }
}

}  // namespace

void SoundMixer::SetLevel(const std::string& group, float decibels) {
    Find(group).level = decibels;
}

float SoundMixer::Level(const std::string& group) {
    return Find(group).level;
}

void SoundMixer::FadeTo(const std::string& group, float target, float seconds) {
    Group& fading = Find(group);
    // Read before the other fields change, so that a fade broken off goes on from where it is.
    fading.from = fading.Fade();
    fading.to = target;
    fading.begin = Time::unscaledNow();
    fading.seconds = seconds;
}

float SoundMixer::GainOf(const std::string& group) {
    const Group& found = Find(group);
    if (found.level <= kSilent) return 0;
    const float fade = found.Fade();
    // At -20 decibels and a fade of 0.5 this is 0.1 * 0.25 = 0.025.
    return std::pow(10.f, found.level / 20) * fade * fade;  // squared, it sounds even
}

void SoundMixer::Hush(float share) {
    HushedLevel& hushed = share >= 1 ? s_byTunes : s_byEffects;
    hushed.wanted = std::max(hushed.wanted, share);
}

float SoundMixer::Hushed(bool tookPlace) {
    FollowHushed();
    return (1 - s_byEffects.level) * (tookPlace ? 1 : 1 - s_byTunes.level);
}

float SoundMixer::JoinCrowd() {
    constexpr float kFew = 6, kBehind = 0.7f;
    static int s_before = 0, s_now = 0;
    static double s_frame = 0;
    FollowHushed();
    if (s_frame != Time::unscaledNow()) {
        s_before = std::exchange(s_now, 0);
        s_frame = Time::unscaledNow();
    }
    ++s_now;
    // This frame's count is still growing, so the one before decides: after 24 sounds each gets
    // sqrt(6 / 24) = 0.5.
    return std::sqrt(std::min(kFew / float(std::max(s_before, 1)), 1.f)) * (1 - kBehind * s_byEffects.level);
}

void MixerSnapshot::Describe(Fields& fields) {
    fields.Add<&MixerSnapshot::fades>();
}

void MixerSnapshot::MoveTo(float seconds) const {
    for (const auto& [group, fade] : fades) SoundMixer::FadeTo(group, fade, seconds);
}
