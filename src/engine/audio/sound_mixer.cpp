#include "engine/audio/sound_mixer.h"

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
        return passed >= seconds ? to : Lerp(from, to, float(passed / seconds));
    }
};

Group& Find(const std::string& name) {
    static std::map<std::string, Group> s_groups;
    return s_groups[name];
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
    fading.from = fading.Fade();
    fading.to = target;
    fading.begin = Time::unscaledNow();
    fading.seconds = seconds;
}

float SoundMixer::GainOf(const std::string& group) {
    const Group& found = Find(group);
    if (found.level <= kSilent) return 0;
    const float fade = found.Fade();
    return std::pow(10.f, found.level / 20) * fade * fade;  // squared, it sounds even
}

void MixerSnapshot::Describe(Fields& fields) {
    fields("fades", &MixerSnapshot::fades);
}

void MixerSnapshot::MoveTo(float seconds) const {
    for (const auto& [group, fade] : fades) SoundMixer::FadeTo(group, fade, seconds);
}
