/*
 * Builds the pose anew on each update from layers: idle and walk blended by pace, the shown clip
 * over the parts it names, the fading remainder of the last pose, then short added clips. Bind
 * comes first, since it sizes the buffers that the fading indexes by part. Bridge only stores the
 * last pose, which lacks the added clips; the next Update turns it into a difference once the new
 * pose is known.
 */
#include "engine/animation/clip_player.h"

#include "engine/animation/animator_controller.h"

namespace {

constexpr float kFadeIn = 0.1f;
constexpr float kFadeHome = 0.15f;

float Smooth(float from, float to, float value) {
    const float u = InverseLerp(from, to, value);
    return u * u * (3 - 2 * u);
}

}  // namespace

void ClipPlayer::Bind(const AnimatorController& controller, std::size_t parts) {
    _idle = controller.FindClip("idle");
    _walk = controller.FindClip("walk");
    _last.assign(parts, {});
    _gap = _last;
}

// A free slot wins; with all three taken, the clip that has played longest gives way.
void ClipPlayer::AddOnce(const Clip* clip) {
    if (!clip) return;
    Added* oldest = &_added[0];
    for (Added& added : _added) {
        if (!added.clip) oldest = &added;
        if (oldest->clip && added.time > oldest->time) oldest = &added;
    }
    *oldest = {clip, 0};
}

void ClipPlayer::Bridge(float seconds) {
    _gap = _last;
    _gapLeft = _gapLength = seconds;
    _changed = true;
}

// The rest is taken off first, so a size of 1.2 at weight 0.5 adds 0.1 and not 0.6.
void ClipPlayer::Add(const Clip& clip, float time, float weight, std::vector<PartOffset>& pose) {
    for (const ClipTrack& track : clip.tracks)
        pose[std::size_t(track.part)].*track.channel += (track.Sample(time) - track.rest()) * weight;
}

// Slow steps are shorter and flatter.
float ClipPlayer::BlendWalk(float delta, float pace, std::vector<PartOffset>& pose) {
    float moving = Smooth(0.1f, 0.9f, pace);
    _idleTime += delta;
    if (_walk) {
        // `reach` scales the step and divides its rate, so a standing foot still goes back as fast
        // as the body goes on. With stride 2 and pace 4 it is 1, which makes 2 loops a second. The
        // stride must not be 0.
        const float reach = std::clamp(0.45f + 0.275f * pace / _walk->stride, 0.45f, 1.1f);
        _steps += delta * pace / (_walk->stride * reach);
        _steps -= std::floor(_steps);
        moving *= reach;
        if (moving > 0) Add(*_walk, _steps * _walk->length, moving, pose);
    }
    if (_idle && moving < 1) {
        _idleTime = std::fmod(_idleTime, _idle->length);
        Add(*_idle, _idleTime, 1 - moving, pose);
    }
    return moving;
}

// A clip owns only the parts that it names, and leaves the feet to the walk.
void ClipPlayer::Lay(const ShownClip& shown, bool walking, std::vector<PartOffset>& pose) {
    const Clip& clip = *shown.clip;
    const float time = clip.TimeOf(shown.normalizedTime, shown.speed);
    const float reach = shown.speed > 1.5f ? std::sqrt(1.5f / shown.speed) : 1;  // very fast strikes swing less far
    for (const ClipTrack& track : clip.tracks) {
        if (track.isFoot && walking) continue;
        Vec3& value = pose[std::size_t(track.part)].*track.channel;
        value += (track.Sample(time) - value) * reach;
    }
}

void ClipPlayer::FadeGap(float delta, std::vector<PartOffset>& pose) {
    if (std::exchange(_changed, false))
        for (std::size_t i = 0; i < pose.size(); ++i) {
            _gap[i].pos -= pose[i].pos;
            _gap[i].size -= pose[i].size;
            _gap[i].turn -= pose[i].turn;
            // A last turn of 350 over a new one of 0 leaves 350, which becomes -10 and fades the
            // short way.
            _gap[i].turn -= 360.f * glm::round(_gap[i].turn / 360.f);  // never unwind a spin
        }
    if (_gapLeft <= 0) return;
    // 1 on the first update after Bridge, so the new pose begins where the last one ended.
    const float weight = Smooth(0, 1, _gapLeft / _gapLength);
    for (std::size_t i = 0; i < pose.size(); ++i) {
        pose[i].pos += _gap[i].pos * weight;
        pose[i].turn += _gap[i].turn * weight;
        pose[i].size += _gap[i].size * weight;
    }
    _gapLeft -= delta;
}

void ClipPlayer::Update(const ShownClip& shown, float delta, float pace, std::vector<PartOffset>& pose) {
    const bool own = shown.clip && shown.clip != _idle && shown.clip != _walk;
    if (std::exchange(_play, shown.play) != shown.play && _play)
        Bridge(own ? kFadeIn / std::max(shown.speed, 1.f) : kFadeHome);
    // Has to come after the bridging above, or whoever appears with a new play would fade in from
    // an old pose.
    if (std::exchange(_fresh, false)) _gapLeft = 0;
    std::fill(pose.begin(), pose.end(), PartOffset());
    const float moving = BlendWalk(delta, pace, pose);
    if (own) Lay(shown, moving > 0.3f, pose);
    FadeGap(delta, pose);
    _last = pose;
    for (Added& added : _added) {
        if (!added.clip) continue;
        added.time += delta;
        Add(*added.clip, added.time, 1, pose);
        if (added.time >= added.clip->length) added = {};
    }
}
